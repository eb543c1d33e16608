import { Component, effect, inject, untracked } from '@angular/core';
import { query } from '~/core/data/query';
import { isNotFound } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ProsService } from '../shared/pros-service';
import { WayToPros } from '../shared/way-to-pros';

/** Offers to ask a pro who was just added for a job. Parameters: `proId`, `addressId`. */
@Component({
  selector: 'app-pro-added-page',
  imports: [ButtonComponent, ImageComponent, LoadErrorComponent, PageComponent, TranslatePipe],
  templateUrl: './pro-added-page.html',
  styleUrl: './pro-added-page.scss',
})
export class ProAddedPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly pros = inject(ProsService);
  private readonly wayToPros = inject(WayToPros);

  private readonly proId = this.params.get<number>('proId');
  private readonly addressId = this.params.get<number>('addressId');
  protected readonly pro = query(() =>
    this.proId && this.addressId ? this.pros.detail(this.proId, this.addressId) : null,
  );

  protected readonly sendJobRequest = () =>
    this.panel.navigateTo('request-pro', {
      pro: { id: this.proId, first_name: this.pro.data()?.homekeeper.first_name },
      address: { id: this.addressId },
    });
  protected readonly goToMyPros = () => this.wayToPros.open();

  constructor() {
    effect(() => {
      if (!this.proId || !this.addressId || isNotFound(this.pro.error())) void untracked(this.goToMyPros);
    });
  }
}
