import { inject, Injectable } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import type { JobCard } from '~/models/job-card';
import { ProsService } from '~/pros/shared/pros-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';

/** Opens the page on which a card's job is given to a private pro. */
@Injectable({ providedIn: 'root' })
export class ChangePro {
  private readonly pros = inject(ProsService);
  private readonly queries = inject(QueryClient);
  private readonly panel = inject(RightSidePanelService);

  /** If there is no private pro, opens a page that says why to add one. */
  async goToChangePro({ template_data: { job, booking } }: JobCard, addressId: number): Promise<void> {
    const privatePros = await this.queries.fetch(this.pros.assignable);
    const path = privatePros.length ? 'assign-pro' : 'why-add-private-pros';
    await this.panel.navigateTo(path, { addressId, jobId: job?.id, bookingId: booking?.id });
  }
}
