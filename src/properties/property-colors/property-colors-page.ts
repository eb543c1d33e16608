import { Component, computed, inject } from '@angular/core';
import { FormControl } from '@angular/forms';
import { ClientService } from '~/account/client-service';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import type { Address } from '~/models/address';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ColorPickerComponent } from '~/ui-kit/elements/color-picker/color-picker-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { TagComponent } from '~/ui-kit/layout/tag/tag-component';
import { TagService } from '~/ui-kit/layout/tag/tag-service';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { AddressesService } from '../addresses-service';
import { nameLine, placeLine } from '../property-lines/property-lines';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';

/** The colours of all properties, saved together. */
@Component({
  selector: 'app-property-colors-page',
  imports: [
    ButtonComponent,
    ColorPickerComponent,
    LoadErrorComponent,
    ScrollWrapperComponent,
    TagComponent,
    TopNavComponent,
    WrapperComponent,
  ],
  templateUrl: './property-colors-page.html',
  styleUrl: './property-colors-page.scss',
})
export class PropertyColorsPage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly addresses = inject(AddressesService);
  private readonly tags = inject(TagService);
  private readonly util = inject(UtilService);
  private readonly panel = inject(RightSidePanelService);

  protected readonly properties = query(() => this.client.properties);
  protected readonly rows = rowsInSight(
    computed(() => this.properties.data() ?? []),
    { wide: 61, narrow: 61 },
  );
  protected readonly nameOf = nameLine;
  protected readonly placeOf = placeLine;

  /** Of the properties that have been in sight. */
  private readonly colors = new Map<number, FormControl<string>>();

  protected colorOf({ id, color }: Address): FormControl<string> {
    const control = this.colors.get(id) ?? new FormControl(color ?? '', { nonNullable: true });
    this.colors.set(id, control);
    return control;
  }

  protected readonly save = async () => {
    const changed = new Map(
      (this.properties.data() ?? []).flatMap(({ id, color }) => {
        const chosen = this.colors.get(id)?.value;
        return chosen && chosen !== color ? [[id, chosen]] : [];
      }),
    );
    await this.addresses.saveColors(changed);
    for (const [id, color] of changed) this.tags.updateColor(id, color);
    this.util.showSuccess('Colors successfully saved.');
    await this.panel.leavePage(this.params);
  };
}
