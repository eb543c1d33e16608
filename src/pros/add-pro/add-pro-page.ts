import { Component, computed, effect, inject, linkedSignal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { type AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { CONCIERGE_TASK } from '~/concierge/shared/tickets';
import { query } from '~/core/data/query';
import { helpArticle } from '~/core/environment/help-article';
import { formatCents } from '~/core/format/v-currency-pipe';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import type { BarePro, ProDetail } from '~/models/pro';
import type { SelectItem } from '~/models/select-item';
import { CLEANING_CATEGORY_ID } from '~/models/service-category';
import { AccountBillingService } from '~/payments/shared/account-billing-service';
import { jobPath } from '~/schedule/shared/job-path';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { NewProFieldsComponent } from '../shared/new-pro/new-pro-fields-component';
import { type JobToGive, ProAddition } from '../shared/new-pro/pro-addition';
import { contactOf, proContactForm } from '../shared/new-pro/pro-contact-form';
import { pageProperty } from '../shared/page-property';
import { propertyName } from '../shared/pro-places';
import { ProsService } from '../shared/pros-service';
import { WayToPros } from '../shared/way-to-pros';
import type { AddProParams } from './add-pro-params';
import { NextStepsComponent } from './next-steps-component';

const ids = (value: number[] = []) =>
  new FormControl(value, { nonNullable: true, validators: Validators.required });

/** Adds a private pro: a new one, or pros who work at the account's other properties. Parameters: `AddProParams`. */
@Component({
  selector: 'app-add-pro-page',
  imports: [
    ButtonComponent,
    CardButtonComponent,
    CardComponent,
    DividerComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    LoadErrorComponent,
    NewProFieldsComponent,
    NextStepsComponent,
    PageComponent,
    RadioButtonComponent,
    SelectComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './add-pro-page.html',
  styleUrl: './add-pro-page.scss',
})
export class AddProPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly pros = inject(ProsService);
  private readonly schedule = inject(ScheduleService);
  private readonly billing = inject(AccountBillingService);
  private readonly wayToPros = inject(WayToPros);
  private readonly util = inject(UtilService);
  private readonly addition = new ProAddition();

  private readonly opening: AddProParams = this.params.all();
  protected readonly bookingId = (this.opening.cameFromAssignPro && this.opening.bookingId) || null;
  protected readonly choosesProperties = !this.bookingId && Boolean(this.opening.noAddressSelected);
  protected readonly isGetStarted = Boolean(this.opening.cameFromGetStartedPage);
  protected readonly article = helpArticle('my-pros');

  private readonly start = pageProperty();
  private readonly booking = query(() => (this.bookingId ? this.schedule.booking(this.bookingId) : null));
  private readonly categories = query(() => this.pros.serviceCategories);
  private readonly balance = query(() => (this.isGetStarted ? this.billing.balance : null));
  private readonly addressId = computed(() =>
    this.bookingId ? this.booking.data()?.booking.address_id : this.start.property()?.id,
  );
  private readonly categoryId = computed(
    () =>
      this.booking.data()?.service_type_details.service_category?.id ??
      this.opening.categoryId ??
      CLEANING_CATEGORY_ID,
  );
  private readonly others = query(() => {
    const addressId = this.addressId();
    return addressId && !this.choosesProperties ? this.pros.notOnList(addressId, this.categoryId()) : null;
  });
  /** The data that the form still waits for, or that could not be read. */
  protected readonly missing = computed(() =>
    [this.start.properties, this.booking, this.categories, this.balance, this.others].find(
      (read) => read.data() === undefined && (read.pending() || read.error()),
    ),
  );

  protected readonly form = new FormGroup({
    addType: new FormControl<'new' | 'other'>('other', { nonNullable: true }),
    whereToAdd: new FormControl<'all' | 'select'>('all', { nonNullable: true }),
    propertiesToAdd: ids(),
    contact: proContactForm(),
    serviceCategories: ids(),
    // If the pro is to get a job, the field holds a single id.
    prosToAdd: new FormControl<number[] | number | null>(null, Validators.required),
  });
  protected readonly submission = new Submission(this.form);
  private readonly entered = toSignal(this.form.valueChanges);
  private readonly values = computed(() => (this.entered(), this.form.getRawValue()));
  private readonly chosenPros = computed(() => [this.values().prosToAdd ?? []].flat());

  /** The pros to choose from. Chosen ones stay after joining the list: giving them the job may still fail. */
  private readonly otherPros = linkedSignal<BarePro[] | undefined, BarePro[]>({
    source: this.others.data,
    computation: (others = [], previous) => {
      const chosen = untracked(this.chosenPros).filter((id) => !others.some((pro) => pro.id === id));
      return [...others, ...(previous?.value.filter(({ id }) => chosen.includes(id)) ?? [])];
    },
  });
  protected readonly hasOtherPros = computed(() => this.otherPros().length > 0);
  protected readonly isNewPro = computed(() => !this.hasOtherPros() || this.values().addType === 'new');
  protected readonly selectsProperties = computed(
    () => this.choosesProperties && this.values().whereToAdd === 'select',
  );

  protected readonly addTypeItems = computed((): SelectItem<string>[] => [
    { viewValue: 'New Pro', value: 'new' },
    // If there is only one property, offers its pros for other work.
    {
      viewValue: this.propertyItems().length > 1 ? 'Pro(s) from my other address' : 'My Pros',
      value: 'other',
    },
  ]);
  protected readonly whereToAddItems: SelectItem<string>[] = [
    { viewValue: 'All Properties', value: 'all' },
    { viewValue: 'Select Properties', value: 'select' },
  ];
  protected readonly proItems = computed(() => this.otherPros().map(nameItemOf));
  protected readonly categoryItems = computed(() => (this.categories.data() ?? []).map(itemOf));
  protected readonly propertyItems = computed(() =>
    (this.start.properties.data() ?? []).map((property) =>
      nameItemOf({ id: property.id, name: propertyName(property) }),
    ),
  );

  protected readonly title = this.bookingId ? 'Add & Assign Pro' : 'Add Pro';
  protected readonly buttonText = computed(() =>
    !this.isNewPro() && this.chosenPros().length > 1 ? 'Add Pros' : this.title,
  );
  protected readonly propertyName = computed(() => {
    const property = this.start.properties.data()?.find(({ id }) => id === this.addressId());
    return property?.address_name || [property?.address1, property?.address2].filter(Boolean).join(' ');
  });
  protected readonly intro = computed(() =>
    this.isGetStarted
      ? translate('Add someone you work with that you want to use your {credit} to pay.', {
          credit: formatCents(this.balance.data()?.credit_balance),
        })
      : translate('Add someone you work with to send them requests to do your jobs.'),
  );

  protected readonly submit = this.submission.action(async () => {
    const addressId = this.addressId();
    if (!addressId) return;
    const job = this.bookingId ? { bookingId: this.bookingId, addressId } : null;
    await (this.isNewPro() ? this.addNewPro(addressId, job) : this.addProsFromOtherAddress(addressId, job));
  });

  constructor() {
    const { contact, prosToAdd, propertiesToAdd, serviceCategories } = this.form.controls;
    keepEntered(this.form, () => this.form.getRawValue());
    // Disables hidden fields, so that they are not checked.
    effect(() => {
      setEnabled(contact, this.isNewPro());
      setEnabled(serviceCategories, this.isNewPro());
      setEnabled(prosToAdd, !this.isNewPro());
      setEnabled(propertiesToAdd, this.selectsProperties());
    });
    effect(() => {
      const filled = { serviceCategories: [this.categoryId()] };
      if (!this.choosesProperties) untracked(() => this.submission.fill(filled));
    });
    effect(() => {
      const [only, ...more] = this.propertyItems();
      if (only && !more.length) untracked(() => this.submission.fill({ propertiesToAdd: [only.value] }));
    });
    effect(() => {
      // Waits for a running read: the list may be older than the first property.
      if (this.start.property() !== null || this.start.properties.fetching()) return;
      void untracked(() => this.panel.replacePage(this.params, 'add-property'));
    });
  }

  protected goToAddConciergeTask(): Promise<void> {
    return this.panel.navigateTo('contact-concierge', {
      title: 'Concierge Action',
      type: CONCIERGE_TASK,
      isAddingPro: true,
    });
  }

  protected learnMoreAddPros(): void {
    void this.util.openUrl(this.article);
  }

  private async addNewPro(addressId: number, job: JobToGive | null): Promise<void> {
    const { propertiesToAdd, serviceCategories: service_type_ids } = this.form.getRawValue();
    const contact = contactOf(this.form.controls.contact);
    const chosen = this.selectsProperties()
      ? propertiesToAdd
      : this.propertyItems().map(({ value }) => value);
    if (job) return this.returnToJob(await this.addition.addAndAssign(contact, service_type_ids, job));
    const places = this.choosesProperties ? { address_ids: chosen } : { address_id: addressId };
    const proId = await this.addition.add(contact, { ...places, service_type_ids });
    await this.showProAdded(proId, (this.choosesProperties && chosen[0]) || addressId);
  }

  private async addProsFromOtherAddress(addressId: number, job: JobToGive | null): Promise<void> {
    const homekeeper_ids = this.chosenPros();
    await this.pros.addExistingPros({ service_type_id: this.categoryId(), homekeeper_ids }, addressId);
    const [proId, ...more] = homekeeper_ids;
    if (!proId || more.length) return this.showSuccessAddedPage();
    if (job) return this.returnToJob(await this.addition.assign(proId, job));
    await this.showProAdded(proId, addressId);
  }

  private async returnToJob({ homekeeper: { name } }: ProDetail): Promise<void> {
    const job = this.booking.data()?.booking.current_job;
    if (job) await this.panel.returnTo(this.params, jobPath({ id: job.id, addressId: job.address_id }));
    this.util.showSuccess(translate('Successfully assigned {name}!', { name }));
  }

  private showProAdded(proId: number, addressId: number): Promise<void> {
    const path = this.isGetStarted ? 'get-started-pro-added' : 'pro-added';
    return this.panel.replacePage(this.params, path, { proId, addressId });
  }

  private showSuccessAddedPage(): Promise<void> {
    return this.panel.replacePage(this.params, 'success', {
      header: 'Pros Added',
      buttonText: 'View Pros',
      buttonRoute: this.wayToPros.path(),
    });
  }
}

const itemOf = ({ id, name }: { id: number; name: string }): SelectItem<number> => ({
  viewValue: name,
  value: id,
});

const nameItemOf = (named: { id: number; name: string }) => ({ ...itemOf(named), isName: true });

function setEnabled(control: AbstractControl, isEnabled: boolean): void {
  if (isEnabled) control.enable({ emitEvent: false });
  else control.disable({ emitEvent: false });
}
