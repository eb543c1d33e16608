import { Component, computed, inject, input } from '@angular/core';
import { BookService } from '~/booking/shared/book-service';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { JobBadgeComponent } from '~/schedule/shared/job-badge-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { CONCIERGE_ID, type JobEntry, type LinkEntry } from '../links/link-entries';
import { LinkMenuComponent } from '../links/link-menu-component';
import { TaskLinks } from '../links/task-links';
import type { TaskChoices } from './task-choices';

/** The people, jobs and items of a task, as chips, with the menus that change them. */
@Component({
  selector: 'app-task-links',
  imports: [ImageComponent, InitialsIconComponent, JobBadgeComponent, LinkMenuComponent, TranslatePipe],
  templateUrl: './task-links-component.html',
  styleUrl: './task-links-component.scss',
})
export class TaskLinksComponent {
  private readonly links = inject(TaskLinks);
  private readonly panel = inject(RightSidePanelService);
  private readonly bookService = inject(BookService);
  private readonly util = inject(UtilService);

  readonly choices = input.required<TaskChoices>();

  protected readonly conciergeId = CONCIERGE_ID;
  protected readonly subject = computed(() => this.choices().subject);

  protected readonly isPersonBusy = ({ id }: LinkEntry) => this.subject().isBusy('CustomerMember', id);
  protected readonly isJobBusy = ({ id }: LinkEntry) => this.subject().isBusy('Booking', id);
  protected readonly isItemBusy = ({ id }: LinkEntry) => this.subject().isBusy('RoomObject', id);

  protected checkOrUncheckPerson(person: LinkEntry): void {
    this.subject().toggle('CustomerMember', person);
  }

  protected checkOrUncheckJob(job: LinkEntry): void {
    this.subject().toggle('Booking', job);
  }

  protected checkOrUncheckItem(item: LinkEntry): void {
    this.subject().toggle('RoomObject', item);
  }

  protected async goToJob(job: JobEntry): Promise<void> {
    const addressId = this.subject().addressId();
    if (addressId) await this.links.goToJob(job, addressId);
  }

  protected async goToAddJob(): Promise<void> {
    const id = this.subject().addressId();
    await this.bookService
      .goToBookJob({ address: id ? { id } : undefined, bookingType: 'add_job' })
      .catch((error: unknown) => this.util.showError(errorMessage(error)));
  }

  protected goToItem({ id }: LinkEntry): Promise<void> {
    return this.panel.navigateTo(`item-details/${id}`);
  }

  protected goToAddItem(): Promise<void> {
    const addressId = this.subject().addressId();
    return this.panel.navigateTo('add-item', {
      showAddressSelect: false,
      showConsumables: false,
      addressId,
      cameFromRoute: 'task',
    });
  }
}
