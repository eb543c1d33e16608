/*
 * Loads the pro named by `proId`, then the settings of that pro's main team, and fills the form
 * with the daily limit found there. Edits are sent through one path: a change of `maxJobs` queues
 * a value in `limits`, which saves it for the team. The checkbox takes the same path, since
 * `limitMaxJobs` empties that field and so triggers the subscription. The remaining methods lead
 * to other pages.
 */
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { query } from '~/core/data/query';
import { SaveQueue } from '~/core/data/save-queue';
import { together } from '~/core/data/together';
import { environment } from '~/core/environment/environment';
import { Submission } from '~/core/forms/submission';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { leaveWithoutPro } from '../leave-without-pro';
import { ProsService } from '../shared/pros-service';

/**
 * Means "no limit" both in the stored setting and in what is sent. 0 is a real limit.
 */
const NO_LIMIT = -1;
const QUIET = 1000;

/** Limits a pro's daily jobs, and leads to the pro's other settings. Parameters: `proId`, `addressId`, `categoryId`. */
@Component({
  selector: 'app-my-pro-settings-page',
  imports: [
    CardButtonComponent,
    CardComponent,
    CheckboxComponent,
    ForAdminsComponent,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './my-pro-settings-page.html',
  styleUrl: './my-pro-settings-page.scss',
})
export class MyProSettingsPage {
  private readonly params = inject(PageParams);
  protected readonly isAdmin = inject(Viewer).isAdmin;
  private readonly pros = inject(ProsService);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly util = inject(UtilService);
  private readonly window = inject(WindowService);

  private readonly all = query(() => this.pros.all);
  /**
   * Undefined while the pros load and when no pro has this id. `leaveWithoutPro` leaves the page
   * only once loading is over.
   */
  protected readonly pro = computed(() =>
    this.all.data()?.find(({ id }) => id === Number(this.params.get('proId'))),
  );
  /**
   * Depends on the first query: the team id comes from the pro, so there is nothing to read until
   * the pro is known.
   */
  protected readonly settings = query(() => {
    const pro = this.pro();
    return pro ? this.pros.teamSettings(pro.main_team_id) : null;
  });
  protected readonly reads = together(this.all, this.settings);

  protected readonly form = new FormGroup({
    limitMaxJobs: new FormControl(false, { nonNullable: true }),
    maxJobs: new FormControl<string | number>('', { nonNullable: true }),
  });
  protected readonly submission = new Submission(this.form, () => {
    const setting = this.settings.data()?.find(({ key }) => key === 'max_scheduled_jobs_per_day');
    // A missing setting counts as -1. A stored 3 gives a ticked box and 3, a stored 0 a ticked box
    // and 0, and -1 an unticked box and an empty field.
    const maxJobs = Number(setting?.value ?? NO_LIMIT);
    return maxJobs > NO_LIMIT ? { limitMaxJobs: true, maxJobs } : { limitMaxJobs: false, maxJobs: '' };
  });

  /**
   * The team id travels with the value as its key. A save that runs later therefore still reaches
   * the team it was meant for, whatever pro the page has by then.
   */
  private readonly limits = new SaveQueue(
    async (value: number, teamId) => {
      await this.pros.updateMaxJobs({ team_id: Number(teamId), value });
      this.util.showSuccess('Max jobs settings updated successfully');
    },
    QUIET,
    // A value that could not be saved stays in the field. Closing the page does not send it again unseen.
    () => undefined,
  );

  constructor() {
    // Has to run during construction, because it calls `inject()` and `effect()`.
    leaveWithoutPro(this.all, this.pro);
    const { limitMaxJobs, maxJobs } = this.form.controls;
    // A value that the page fills in leaves the field pristine, and is not sent.
    maxJobs.valueChanges.pipe(takeUntilDestroyed()).subscribe((typed) => {
      const pro = this.pro();
      if (!pro || !maxJobs.dirty) return;
      // Tests the checkbox first, so that the empty field left by unticking it sends -1 instead of
      // being skipped.
      if (!limitMaxJobs.value) this.limits.push(NO_LIMIT, pro.main_team_id);
      // An empty field sends nothing yet: 0 would keep the pro from all jobs.
      else if (typed !== '') this.limits.push(Number(typed), pro.main_team_id);
    });
  }

  /**
   * Expects the checkbox control to hold `isOn` already, since the subscription reads the control
   * and not this argument.
   */
  protected limitMaxJobs(isOn: boolean): void {
    const { maxJobs } = this.form.controls;
    // Must come before `setValue`, which runs the subscription at once: a pristine field would be
    // ignored there.
    maxJobs.markAsDirty();
    maxJobs.setValue('');
    // Switching the limit off is complete in itself, so it is sent without waiting. Switching it
    // on sends nothing until a number is typed.
    if (!isOn) void this.limits.flush();
  }

  protected goToJobRequestWorkflows(): void {
    // Passes on only the two values that name the list, and leaves `proId` behind.
    const { addressId, categoryId } = this.params.all();
    void this.panel.navigateTo('job-request-workflows', { addressId, categoryId });
  }

  protected goToProSettings(): void {
    if (this.window.isDesktopRes) {
      void this.navCtrl.navigateForward('pro-settings');
      return;
    }
    // The current address serves as base, so `customer_portal` may also be a relative path, which
    // `URL` would refuse on its own.
    const { host } = new URL(environment.customer_portal, location.href);
    this.util.showInfo(
      translate('Please log into {host} on your desktop to edit autopay settings.', { host }),
    );
  }
}
