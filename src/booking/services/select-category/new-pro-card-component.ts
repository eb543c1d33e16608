import { Component, computed, input } from '@angular/core';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { NewProFieldsComponent } from '~/pros/shared/new-pro/new-pro-fields-component';
import { ProAddition } from '~/pros/shared/new-pro/pro-addition';
import { contactOf, proContactForm } from '~/pros/shared/new-pro/pro-contact-form';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import type { CategoryChoices } from './category-choices';
import { listNames } from './pro-additions';

/** Adds a private pro to the chosen list, and then chooses them. */
@Component({
  selector: 'app-new-pro-card',
  imports: [ButtonComponent, CardComponent, FormDirective, NewProFieldsComponent, TranslatePipe],
  template: `
    <vesk-card>
      <form class="fields" [veskForm]="submission">
        <span class="body-inline">
          {{ 'Add a new pro to your {kind} workflow at {property}:' | translate: names() }}
        </span>
        <app-new-pro-fields
          nameLabel="Pro Name"
          emailLabel="Pro Email"
          phoneLabel="Pro Phone"
          [form]="contact"
        />
        <vesk-button class="secondary full-width" text="Add Pro" [action]="addNewPro" />
      </form>
    </vesk-card>
  `,
})
export class NewProCardComponent {
  private readonly addition = new ProAddition();

  readonly choices = input.required<CategoryChoices>();

  protected readonly contact = proContactForm();
  protected readonly submission = new Submission(this.contact);
  protected readonly names = computed(() => listNames(this.choices()));

  protected readonly addNewPro = async () => {
    const choices = this.choices();
    const list = choices.list();
    if (!this.submission.check() || !list) return;
    const id = await this.addition.add(contactOf(this.contact), {
      address_id: list.addressId,
      service_type_ids: [list.categoryId],
    });
    await choices.pros.refetch();
    choices.selectPro(id);
  };
}
