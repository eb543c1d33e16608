import { Component, inject } from '@angular/core';
import { ModalRef } from '~/core/modal/modal-ref';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

// Not translated: names.
const SYSTEMS = [
  { key: 'staffnook', name: 'Staffnook' },
  { key: 'rosterwren', name: 'Rosterwren' },
];

/** Stands in for the vendor's widget. It closes with a public token that the local back end accepts. */
@Component({
  selector: 'app-local-hr-dialog',
  imports: [ButtonComponent, ImageComponent, TranslatePipe],
  template: `
    <vesk-image class="no-margin badge" width="24" src="assets/img/link.svg" />
    <h2>{{ 'Link an HR System' | translate }}</h2>
    <p>{{ 'These HR systems are made up. Their staff is sample data.' | translate }}</p>
    <div class="buttons stacked">
      @for (system of systems; track system.name) {
        <vesk-button class="full-width" type="button" [text]="system.name" [action]="system.link" />
      }
      <vesk-button class="full-width" type="button" text="Cancel" [action]="cancel" />
    </div>
  `,
  styleUrl: '../../shell/notice.scss',
})
export class LocalHrDialog {
  private readonly modal = inject<ModalRef<string>>(ModalRef);
  private readonly linkToken = inject(PageParams).get<string>('linkToken');

  protected readonly systems = SYSTEMS.map(({ key, name }) => ({
    name,
    link: () => this.modal.close(`${this.linkToken}:${key}`),
  }));
  protected readonly cancel = () => this.modal.close();
}
