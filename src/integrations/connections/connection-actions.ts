import { Injectable, inject } from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import type { AddIntegrationParams } from '../shared/add-integration/add-integration-params';
import type { GuestReservationSource } from '../shared/reservation-source';

/** How long a failure is shown, in ms. */
export const FAILURE_TOAST = 10_000;

/** The actions for connections, shared by all their lists. */
@Injectable({ providedIn: 'root' })
export class ConnectionActions {
  private readonly panel = inject(RightSidePanelService);
  private readonly confirmService = inject(ConfirmService);
  private readonly util = inject(UtilService);

  goToUpdateIntegration(source: GuestReservationSource): Promise<void> {
    const { id, name, logo_url, format } = source.guest_reservation_source_type;
    return this.panel.navigateTo('add-integration', {
      reservationSrcType: { id, name, logo_url, format, formats: [format] },
      isUpdatingIntegration: true,
      integrationId: source.id,
    } satisfies AddIntegrationParams);
  }

  /** Asks before `disable` runs. `end` says what else ends with the connection. */
  async confirmDisabling(name: string, disable: () => Promise<void>, end = ''): Promise<void> {
    await this.confirmService.confirm({
      title: 'Disable Integration?',
      body: `${translate('{name} will be disabled.', { name })} ${translate(end)}`.trim(),
      backText: 'Go Back',
      confirmText: 'Disable',
      isDestructive: true,
      confirmAction: () =>
        disable().catch((error: unknown) => {
          this.util.showError(errorMessage(error), FAILURE_TOAST);
          throw error;
        }),
    });
  }
}
