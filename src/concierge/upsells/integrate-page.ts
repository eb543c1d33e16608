import { Component, computed, effect, inject, untracked } from '@angular/core';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { GuestReservationsService } from '~/integrations/shared/guest-reservations-service';
import type { GuestReservationSourceType } from '~/integrations/shared/reservation-source';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';

const TOAST_MS = 3000;

/** Lists the partners that send upsells to the account automatically. */
@Component({
  selector: 'app-integrate-page',
  imports: [ButtonComponent, LoaderComponent, PageComponent, TextComponent, TranslatePipe],
  templateUrl: './integrate-page.html',
  styleUrl: './integrate-page.scss',
})
export class IntegratePage {
  private readonly params = inject(PageParams);
  private readonly guestReservations = inject(GuestReservationsService);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);

  protected readonly catalogue = query(() => this.guestReservations.sourceTypes());
  protected readonly upsellPartners = computed(() =>
    (this.catalogue.data() ?? []).filter(({ active_details }) =>
      active_details?.some(({ key, value }) => key === 'category' && value === 'Upsells'),
    ),
  );

  constructor() {
    effect(() => {
      if (this.catalogue.error())
        untracked(() => this.util.showError('Unable to load integration partners', TOAST_MS));
    });
  }

  protected openPartnerIntegration(reservationSrcType: GuestReservationSourceType): Promise<void> {
    return this.panel.navigateTo('add-integration', { reservationSrcType });
  }

  protected readonly close = () => this.panel.leavePage(this.params, { backPage: 'upsells' });
}
