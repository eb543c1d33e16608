import { inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { leadsTo } from '~/core/navigation/leads-to';
import { PageParams } from '~/core/navigation/page-params';
import type { PageData } from '~/core/navigation/page-route';
import { leaveWhen } from '~/shell/panel/leave-when';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';

type List = 'users' | 'teams';

/** Knows how a page about users or groups was opened, and opens the next one. Create it where `inject()` works. */
export class PageWays {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly router = inject(Router);

  /** Whether the page is part of the employer portal, which calls users admins. */
  readonly isEmployerPortal =
    (inject(ActivatedRoute).snapshot.data as PageData).isEmployerPortal === true ||
    this.params.get('isEmployerPortal') === true;

  /** The id that the page is about. If it is missing, the list opens instead. */
  requireId(name: 'userId' | 'teamId'): number {
    const id = this.params.get(name);
    leaveWhen(() => id === undefined, name === 'userId' ? 'users' : 'teams');
    return Number(id);
  }

  /** Opens the list after a page is done. In the panel no step back remains: it might open something deleted. */
  async toList(list: List): Promise<void> {
    const path = this.isEmployerPortal && list === 'users' ? 'employer-admins/employer-admins' : list;
    if (this.panel.top()?.params !== this.params) await this.panel.returnTo(this.params, path);
    else if (leadsTo(path, this.router.url)) this.panel.closeRightSidePanel();
    else await this.panel.navigateTo(path, {}, { only: true });
  }

  toTeam(id: number): Promise<void> {
    return this.panel.returnTo(this.params, `team/${id}`);
  }
}
