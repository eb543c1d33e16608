import { Component, inject, signal } from '@angular/core';
import { BookJobService } from '~/booking/shared/book-job-service';
import { query } from '~/core/data/query';
import { SaveQueue } from '~/core/data/save-queue';
import { errorMessage } from '~/core/http/api-error';
import { FormDirective } from '~/core/forms/form-directive';
import { UtilService } from '~/core/util/util-service';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { PageComponent } from '~/shell/page/page-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ServiceNameComponent, customNameOf } from '../shared/service-name-component';

/** Lets the account give services its own names. Each field saves itself. */
@Component({
  selector: 'app-service-rename-page',
  imports: [
    AlertComponent,
    CardComponent,
    ForAdminsComponent,
    FormDirective,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    ServiceNameComponent,
    TextComponent,
  ],
  templateUrl: './service-rename-page.html',
  styles: `
    .columns {
      display: grid;
      grid-template-columns: minmax(0, 2fr) minmax(0, 3fr);
      align-items: center;
      gap: 10px;
    }
  `,
})
export class ServiceRenamePage {
  private readonly bookJob = inject(BookJobService);
  private readonly util = inject(UtilService);

  protected readonly services = query(() => this.bookJob.allRequiredTeamServices);
  protected readonly error = signal('');
  protected readonly names = new SaveQueue((name: string, id) => this.save(Number(id), name.trim()), 800);
  /**
   * The names that this page has saved, by service. Undefined after a failure: the name may have arrived, so the next
   * save is always sent.
   */
  private readonly saved = new Map<number, string | undefined>();

  private async save(id: number, name: string): Promise<void> {
    const service = this.services.data()?.find((one) => one.id === id);
    if (!service) return this.util.showError('Service not found.');
    if (name === (this.saved.has(id) ? this.saved.get(id) : customNameOf(service))) return;
    const standard = service.original_name;
    this.saved.set(id, undefined);
    try {
      await this.bookJob.updateRequiredTeamServiceName(id, name === standard ? null : name || standard);
    } catch (error) {
      this.error.set(errorMessage(error));
      throw error;
    }
    this.saved.set(id, name);
    if (![...this.saved.values()].includes(undefined)) this.error.set('');
    this.util.showSuccess('Changes saved automatically.', 5000);
  }
}
