import { Component, inject } from '@angular/core';
import { PageParams } from '../navigation/page-params';
import { TranslatePipe } from '../translation/translate-pipe';
import { ModalRef } from './modal-ref';

export interface AlertButton {
  text: string;
  /** The alert's result for this button. "confirm" marks the main action. */
  role: string;
}

/** A short question or notice with its buttons. */
@Component({
  selector: 'app-alert',
  imports: [TranslatePipe],
  template: `
    <h2>{{ header | translate }}</h2>
    <p id="app-alert-message">{{ message | translate }}</p>
    <div class="buttons">
      @for (button of buttons; track button) {
        <button type="button" [class.main]="button.role === 'confirm'" (click)="modal.close(button.role)">
          {{ button.text | translate }}
        </button>
      }
    </div>
  `,
  styleUrl: './alert-component.scss',
})
export class AlertComponent {
  private readonly params = inject(PageParams);

  protected readonly modal = inject<ModalRef<string>>(ModalRef);
  protected readonly header = this.params.get<string>('header');
  protected readonly message = this.params.get<string>('message');
  protected readonly buttons = this.params.get<AlertButton[]>('buttons') ?? [];
}
