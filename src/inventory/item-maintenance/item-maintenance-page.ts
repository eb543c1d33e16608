import { Component, inject, signal } from '@angular/core';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { MaintenanceDefinition, MaintenanceInstance } from '~/models/maintenance-instance';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CarrouselComponent } from '~/ui-kit/layout/carrousel/carrousel-component';
import { CarrouselDirective } from '~/ui-kit/layout/carrousel/carrousel-directive';
import { PhotoNoteComponent } from '~/ui-kit/layout/photo-note/photo-note-component';
import type { MaintenanceStatus } from '../shared/item-bodies';
import { MaintenanceAnswers } from './maintenance-answers';

/** Shows a due maintenance of an item with its steps. Parameters: `maintenance`, `addressId`. */
@Component({
  selector: 'app-item-maintenance-page',
  imports: [
    ButtonComponent,
    CardComponent,
    CarrouselComponent,
    CarrouselDirective,
    ErrorMessageComponent,
    PageComponent,
    ParseDateTimePipe,
    PhotoNoteComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './item-maintenance-page.html',
  styleUrl: './item-maintenance.scss',
})
export class ItemMaintenancePage {
  private readonly params = inject(PageParams);
  private readonly answers = new MaintenanceAnswers();
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);

  protected readonly instance = this.params.get<MaintenanceInstance>('maintenance');
  protected readonly error = signal('');
  /** Each answer moves the due date, so only one may be sent at a time. */
  private isSending = false;

  constructor() {
    if (!this.instance) void this.navCtrl.navigateRoot('');
  }

  protected readonly complete = () => this.submitStatus('completed');

  protected async submitStatus(status: MaintenanceStatus['status']): Promise<void> {
    if (!this.instance || this.isSending) return;
    this.isSending = true;
    this.error.set('');
    try {
      await this.answers.send(this.instance, { status, maintained_at: new Date().toJSON() });
      await this.panel.leavePage(this.params);
    } catch (error) {
      this.error.set(errorMessage(error));
    } finally {
      this.isSending = false;
    }
  }

  protected unitOf({ frequency, frequency_unit }: MaintenanceDefinition): string {
    return frequency > 1 ? `${frequency_unit}(s)` : frequency_unit;
  }

  protected goToItemDetails({ id }: { id: number }): Promise<boolean> {
    return this.navCtrl.navigateForward(`item-details/${id}`, { addressId: this.params.get('addressId') });
  }
}
