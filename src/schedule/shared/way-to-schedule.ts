import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { leadsTo } from '~/core/navigation/leads-to';
import { WrapperLocalStorageService } from '~/core/storage/wrapper-local-storage-service';
import { WindowService } from '~/core/window/window-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';

/** Opens the schedule of all properties after an action, or on a phone the cards of a property. */
@Injectable({ providedIn: 'root' })
export class WayToSchedule {
  private readonly router = inject(Router);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly windowService = inject(WindowService);
  private readonly device = inject(WrapperLocalStorageService);

  /** Whether the schedule of all properties was opened last, not the cards of one. Menu and tab bar note it. */
  get shouldShowAllToDosPage(): boolean {
    return localStorage.getItem('shouldShowAllToDosPage') === 'true';
  }

  /** Notes that the schedule of all properties was opened. */
  noteAllProperties(): void {
    this.device.setSingleData('shouldShowAllToDosPage', 'true');
  }

  /** The path for a `buttonRoute`. */
  path(): 'schedule' | 'schedule-list' {
    return this.shouldShowAllToDosPage || this.windowService.isDesktopRes ? 'schedule' : 'schedule-list';
  }

  /**
   * Shows the schedule, unless the panel goes back to a task. If the schedule was open before, its period and search
   * return.
   */
  async open(): Promise<void> {
    const isAtTask = this.closePanel();
    if (!isAtTask && !leadsTo(this.path(), this.router.url)) await this.navCtrl.navigateBack(this.path());
  }

  /**
   * Leaves the pages of a job that is gone or newly booked. The panel closes, whatever is below it; a full page or a
   * phone shows the schedule.
   */
  async leaveJob(isInPanel: boolean): Promise<void> {
    if (isInPanel && this.windowService.isDesktopRes) this.closePanel();
    else await this.open();
  }

  /**
   * Closes the panel after a job was booked, moved or cancelled there. Returns true if the panel goes back to a task
   * instead.
   */
  closePanel(): boolean {
    const isAtTask = this.returnToTask();
    if (!isAtTask) this.panel.closeRightSidePanel();
    return isAtTask;
  }

  /** Returns to the task in the panel from which a job was opened, if any: its form may be half-filled. */
  returnToTask(): boolean {
    return this.panel.goBackTo('task');
  }
}
