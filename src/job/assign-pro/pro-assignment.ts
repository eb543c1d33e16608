import { computed, inject, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { isolate } from '~/core/format/isolate';
import { nameOf } from '~/core/format/name-of';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import type { BookingDetails } from '~/models/booking-details';
import type { Pro } from '~/models/pro';
import { CLEANING_CATEGORY_ID } from '~/models/service-category';
import { ProAddition } from '~/pros/shared/new-pro/pro-addition';
import { contactOf, proContactForm } from '~/pros/shared/new-pro/pro-contact-form';
import { idsOf } from '../page-booking';

type Choice = 'existingPro' | 'newPro';

const WORDS = {
  assign: {
    existingPro: { choice: 'Assign an existing pro', button: 'Assign Pro' },
    newPro: { choice: 'Add & assign a new pro', button: 'Add & Assign Pro' },
  },
  change: {
    existingPro: { choice: 'Change to an existing pro', button: 'Change Pro' },
    newPro: { choice: 'Add & change to a new pro', button: 'Add & Change Pro' },
  },
};

/** The form that gives a job to an own pro of the account, or to a new one. Create it where `inject()` works. */
export class ProAssignment {
  private readonly util = inject(UtilService);
  private readonly addition = new ProAddition();

  readonly form = new FormGroup({
    existingOrNew: new FormControl<Choice>('existingPro', { nonNullable: true }),
    privatePro: new FormControl<number | null>(null, Validators.required),
    contact: proContactForm(),
  });

  private readonly choice = signal<Choice>('existingPro');
  readonly isChange = computed(() => this.booking()?.assignment_status === 'assigned');
  private readonly words = computed(() => WORDS[this.isChange() ? 'change' : 'assign']);

  /** The names of the pros who lose the job. Empty while the job lacks a pro: the new one joins any other. */
  readonly replaced = computed(() =>
    this.isChange()
      ? (this.booking()?.booking.current_job.homekeepers ?? []).map((pro) => isolate(nameOf(pro))).join(', ')
      : '',
  );
  readonly isNew = computed(() => this.choice() === 'newPro');
  readonly title = computed(() => this.words().existingPro.button);
  readonly buttonText = computed(() => this.words()[this.choice()].button);
  readonly choiceItems = computed(() =>
    Object.entries(this.words()).map(([value, { choice }]) => ({ value, viewValue: choice })),
  );
  readonly proItems = computed(() =>
    this.privatePros().map(({ id, name }) => ({ value: id, viewValue: name, isName: true })),
  );

  constructor(
    private readonly privatePros: () => readonly Pro[],
    private readonly booking: () => BookingDetails | undefined,
  ) {
    const { existingOrNew, privatePro, contact } = this.form.controls;
    contact.disable();
    existingOrNew.valueChanges.subscribe((choice) => {
      const [shown, hidden] = choice === 'newPro' ? [contact, privatePro] : [privatePro, contact];
      shown.enable();
      hidden.disable();
      this.choice.set(choice);
    });
  }

  /** Sends the valid form, and says that it has worked. If it fails, a second call does not create the pro again. */
  async send(details: BookingDetails): Promise<void> {
    const { privatePro, contact } = this.form.controls;
    const category = details.service_type_details.service_category?.id ?? CLEANING_CATEGORY_ID;
    const categoryIds = [...new Set([CLEANING_CATEGORY_ID, Number(category)])];
    const { homekeeper } = await (this.isNew()
      ? this.addition.addAndAssign(contactOf(contact), categoryIds, idsOf(details))
      : this.addition.assign(Number(privatePro.value), idsOf(details)));
    this.util.showSuccess(translate('Successfully assigned {name}!', { name: homekeeper.name }));
  }
}
