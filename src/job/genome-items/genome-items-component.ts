import { Component, inject, input, signal } from '@angular/core';
import { ConciergeApiService } from '~/concierge/shared/concierge-api-service';
import { LoggerService } from '~/core/events/logger-service';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageFinder } from '~/core/navigation/page-finder';
import type { ConciergeItem } from '~/models/concierge-item';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { GenomeInputComponent } from './genome-input-component';

/**
 * Concierge items that describe their own cards: texts, a question, suggestions, links.
 *
 *     <app-genome-items [genomeItems]="items()" />
 */
@Component({
  selector: 'app-genome-items',
  imports: [
    ButtonComponent,
    CardButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    GenomeInputComponent,
    ImageComponent,
    TextComponent,
  ],
  templateUrl: './genome-items-component.html',
  styles: `
    p {
      margin: 0;
    }
    h3 {
      display: flex;
      align-items: center;
      gap: 8px;
    }
  `,
})
export class GenomeItemsComponent {
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly logger = inject(LoggerService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly pages = inject(PageFinder);

  readonly genomeItems = input<readonly ConciergeItem[]>([]);

  protected readonly inputTypes = ['radio', 'select', 'checkbox', 'text', 'number'];
  protected readonly error = signal('');

  /** Returns a function that sends this action of the item, with the answer if there is one. */
  protected submitAction({ id }: ConciergeItem, action_name: string) {
    return (value: unknown = null) =>
      this.attempt(() => this.conciergeApi.updateConciergeItem(id, { action_name, params: { value } }));
  }

  /** Only opens pages of the application. */
  protected genomeRedirect(url: string): Promise<void> {
    return this.attempt(async () => {
      if (!this.pages.find(url)) throw new Error('This link cannot be opened.');
      await this.navCtrl.navigateForward(url);
    });
  }

  private async attempt(action: () => Promise<void>): Promise<void> {
    this.error.set('');
    try {
      await action();
    } catch (error) {
      this.logger.error(error);
      this.error.set(errorMessage(error));
    }
  }
}
