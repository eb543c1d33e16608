import { Component, computed, inject, output, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { AccountType } from '~/models/account-type';
import type { SelectItem } from '~/models/select-item';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ClientService } from '../shared/client-service';
import { AccountTypeService } from './account-type-service';

const CHOICES: SelectItem<AccountType>[] = [
  { value: 'regular', viewValue: 'Residential' },
  { value: 'rental', viewValue: 'Rental / AirBnB' },
  { value: 'company', viewValue: 'Office' },
  { value: 'realtor', viewValue: 'Realtor' },
];

/** A choice of the account type, saved at once. */
@Component({
  selector: 'vesk-account-type-selection',
  imports: [ErrorMessageComponent, LoadErrorComponent, TextComponent, TranslatePipe],
  template: `
    <vesk-text header="What best describes you?" />
    <vesk-load-error noLoader [query]="settings" />
    <div role="radiogroup" [attr.aria-label]="'What best describes you?' | translate">
      @for (choice of choices; track choice.value) {
        <label>
          <!-- The mark moves once the type is saved. -->
          <input
            type="radio"
            name="account-type"
            [checked]="choice.value === accType()"
            (click)="$event.preventDefault(); choose(choice.value)"
          />
          {{ choice.viewValue | translate }}
        </label>
      }
    </div>
    <vesk-error-message [text]="error()" />
  `,
  styles: `
    label {
      display: flex;
      align-items: center;
      gap: 10px;
      margin-top: 8px;
      padding: 12px;
      border: 1px solid var(--vesk-border);
      border-radius: var(--vesk-radius-sm);
      accent-color: var(--vesk-accent);
      cursor: pointer;

      &:has(:checked) {
        border-color: var(--vesk-accent);
      }
    }
  `,
})
export class AccountTypeSelectionComponent {
  private readonly client = inject(ClientService);
  private readonly types = inject(AccountTypeService);

  readonly accChange = output<AccountType>();

  protected readonly choices = CHOICES;
  protected readonly settings = query(() => this.client.settings);
  protected readonly accType = computed(() => this.settings.data()?.profile.account_type);
  protected readonly error = signal('');

  protected async choose(type: AccountType): Promise<void> {
    if (type !== this.accType()) await this.change(type);
  }

  @Loading()
  private async change(type: AccountType): Promise<void> {
    this.error.set('');
    try {
      await this.types.changeAccountType(type);
      this.accChange.emit(type);
    } catch (error) {
      this.error.set(errorMessage(error));
    }
  }
}
