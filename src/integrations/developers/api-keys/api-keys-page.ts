import { Component, inject, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { query } from '~/core/data/query';
import { SingleCreation } from '~/core/data/single-creation';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { OutsideLinkComponent } from '~/schedule/shared/outside-link-component';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { ApiKeysService } from '../../api-keys-service';

/** Lists the account's API keys. Creates the first key, and deletes a key after a confirmation. */
@Component({
  selector: 'app-api-keys-page',
  imports: [
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    ErrorMessageComponent,
    LoadErrorComponent,
    OutsideLinkComponent,
    ScrollWrapperComponent,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './api-keys-page.html',
  styleUrl: './api-keys-page.scss',
})
export class ApiKeysPage {
  private readonly service = inject(ApiKeysService);

  protected readonly apiKeys = query(() => this.service.keys);
  protected readonly error = signal('');
  /** The id of the key whose token is shown. */
  protected readonly revealed = signal<number | null>(null);
  /** The id of the key whose deletion is to be confirmed. */
  protected readonly deleting = signal<number | null>(null);
  protected readonly isConfirmed = new FormControl(false);

  private readonly creation = new SingleCreation(this.service.keys, () => []);

  protected readonly addApiKey = () =>
    this.attempt(() => this.creation.save([], { create: () => this.service.addApiKey() }));
  protected readonly stopDeletingApiKey = () => this.askAbout(null);
  protected readonly confirmDeleteApiKey = () =>
    this.attempt(async () => {
      const id = this.deleting();
      if (id === null || !this.isConfirmed.value)
        return this.error.set('Please confirm that you want to delete the key.');
      await this.service.deleteApiKey(id);
      this.stopDeletingApiKey();
    });

  protected askAbout(id: number | null): void {
    this.error.set('');
    this.isConfirmed.reset(false);
    this.deleting.set(id);
  }

  private async attempt(action: () => Promise<unknown>): Promise<void> {
    this.error.set('');
    await action().catch((error: unknown) => this.error.set(errorMessage(error)));
  }
}
