import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { leadsTo } from '~/core/navigation/leads-to';
import { WrapperLocalStorageService } from '~/core/storage/wrapper-local-storage-service';
import { WindowService } from '~/core/window/window-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';

/** The way back after an action: to the schedule of all properties, or on a phone to the cards of one. */
@Injectable({ providedIn: 'root' })
export class WayToSchedule {
  private readonly router = inject(Router);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly windowService = inject(WindowService);
  private readonly device = inject(WrapperLocalStorageService);

  /** The menu and the tab bar note which of the two the person has opened. */
  get shouldShowAllToDosPage(): boolean {
    return localStorage.getItem('shouldShowAllToDosPage') === 'true';
  }

  /** The schedule of all properties is also reached by its address and by links, past menu and tab bar. */
  noteAllProperties(): void {
    this.device.setSingleData('shouldShowAllToDosPage', 'true');
  }

  /** For a `buttonRoute`. */
  path(): 'schedule' | 'schedule-list' {
    return this.shouldShowAllToDosPage || this.windowService.isDesktopRes ? 'schedule' : 'schedule-list';
  }

  /**
   * Shows the schedule, unless the panel goes back to a task. A schedule that is behind in the history is returned to,
   * with its period and search.
   */
  async open(): Promise<void> {
    const isAtTask = this.closePanel();
    if (!isAtTask && !leadsTo(this.path(), this.router.url)) await this.navCtrl.navigateBack(this.path());
  }

  /**
   * From the pages of a job that is gone or newly booked: the panel closes over whatever is below, a full page or a
   * phone shows the schedule.
   */
  async leaveJob(isInPanel: boolean): Promise<void> {
    if (isInPanel && this.windowService.isDesktopRes) this.closePanel();
    else await this.open();
  }

  /** After a job was booked, moved or cancelled in the panel. Returns whether a task stays. */
  closePanel(): boolean {
    const isAtTask = this.returnToTask();
    if (!isAtTask) this.panel.closeRightSidePanel();
    return isAtTask;
  }

  /** To the task in the panel from which a job was opened, if any: its form may be half-filled. */
  returnToTask(): boolean {
    return this.panel.goBackTo('task');
  }
}
