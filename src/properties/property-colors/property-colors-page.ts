import { Component, computed, inject } from '@angular/core';
import { FormControl, FormRecord, Validators } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { hexColor } from '~/core/util/hex-color';
import { UtilService } from '~/core/util/util-service';
import type { Address } from '~/models/address';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ColorPickerComponent } from '~/ui-kit/elements/color-picker/color-picker-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import { TagComponent } from '~/ui-kit/layout/tag/tag-component';
import { AddressesService } from '../shared/addresses-service';
import { NoPropertiesComponent } from '../shared/no-properties-component';
import { nameLine } from '../shared/property-lines';

/** The colours of all properties, saved together. */
@Component({
  selector: 'app-property-colors-page',
  imports: [
    ButtonComponent,
    ColorPickerComponent,
    FormDirective,
    LoadErrorComponent,
    NoPropertiesComponent,
    PageComponent,
    TagComponent,
  ],
  templateUrl: './property-colors-page.html',
  styleUrl: './property-colors-page.scss',
})
export class PropertyColorsPage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly addresses = inject(AddressesService);
  private readonly util = inject(UtilService);
  private readonly panel = inject(RightSidePanelService);

  protected readonly properties = query(() => this.client.properties);
  private readonly list = computed(() => this.properties.data() ?? []);
  protected readonly rows = rowsInSight(this.list, { wide: 61, narrow: 61 });
  protected readonly nameOf = nameLine;

  /** The fields by the property's id, only for properties that have been in sight. */
  private readonly form = new FormRecord<FormControl<string | null>>({});
  protected readonly submission = new Submission(this.form, () =>
    Object.fromEntries(this.list().map(({ id, color }) => [id, hexColor(color)])),
  );

  protected controlOf({ id, color }: Address): FormControl<string | null> {
    const known = this.form.controls[id];
    if (known) return known;
    const control = new FormControl(hexColor(color), Validators.required);
    this.form.registerControl(String(id), control);
    return control;
  }

  protected readonly save = async () => {
    this.submission.check();
    const missing = this.list().findIndex((property) => !this.colorOf(property));
    if (missing >= 0) return this.rows.scrollTo(missing);
    try {
      await this.addresses.saveColors(this.changedColors());
    } catch (error) {
      return this.util.showError(errorMessage(error), 10_000);
    }
    this.util.showSuccess('Colors successfully saved.');
    await this.panel.leavePage(this.params);
  };

  private colorOf({ id, color }: Address): string | null {
    return this.form.controls[id]?.value ?? hexColor(color);
  }

  private changedColors(): Map<number, string> {
    const changed = new Map<number, string>();
    for (const property of this.list()) {
      const color = this.colorOf(property);
      if (color && color !== property.color) changed.set(property.id, color);
    }
    return changed;
  }
}
