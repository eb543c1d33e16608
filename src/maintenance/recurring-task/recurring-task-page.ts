import { Component, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { SaveQueue } from '~/core/data/save-queue';
import { SingleCreation } from '~/core/data/single-creation';
import { together } from '~/core/data/together';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { GenomeService } from '~/inventory/shared/genome-service';
import type { MaintenancePlan, PlanFrequency } from '~/models/maintenance-plan';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import { parseAddressList } from '~/properties/shared/property-names';
import { pageProperty } from '~/pros/shared/page-property';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageComponent } from '~/shell/page/page-component';
import { leaveWhen } from '~/shell/panel/leave-when';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { DatepickerComponent } from '~/ui-kit/elements/datepicker/datepicker-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { leaveWithoutProperty } from '../leave-without-property';
import { MaintenancePlansService, type WrittenPlan } from '../maintenance-plans-service';
import { type PickedDay, sentDay } from '../picked-day';
import { copyShareLink } from '../share-link';

const TIMEFRAMES = [
  { value: 'weeks', viewValue: 'Week(s)' },
  { value: 'months', viewValue: 'Month(s)' },
  { value: 'years', viewValue: 'Year(s)' },
];
const RELATIONS = [
  { value: 'yes', viewValue: 'Yes' },
  { value: 'no', viewValue: 'No' },
];
const NUMBERS = Array.from({ length: 50 }, (_, index) => ({
  value: index + 1,
  viewValue: String(index + 1),
}));

/** Adds a maintenance plan at `addressId`, or changes the plan `planId`, saving each change at once. */
@Component({
  selector: 'app-recurring-task',
  imports: [
    ButtonComponent,
    DatepickerComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
    SelectComponent,
    TextComponent,
    TextareaComponent,
    TranslatePipe,
  ],
  templateUrl: './recurring-task-page.html',
  styles: `
    .pair {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: 12px;
    }

    .saving {
      min-height: 1lh;
      margin: 0;
    }
  `,
})
export class RecurringTaskPage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly genome = inject(GenomeService);
  private readonly plansService = inject(MaintenancePlansService);
  private readonly queries = inject(QueryClient);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly panel = inject(RightSidePanelService);
  private readonly confirmService = inject(ConfirmService);
  private readonly util = inject(UtilService);

  protected readonly id = Number(this.params.get('planId') ?? 0);
  private readonly properties = query(() => this.client.properties);
  private readonly plans = query(() => (this.id ? this.plansService.maintenancePlans() : null));
  private readonly maintenance = computed(() => this.plans.data()?.find(({ id }) => id === this.id));
  /** The plan before it was changed here. */
  private readonly openedPlan = linkedSignal<MaintenancePlan | undefined, MaintenancePlan | undefined>({
    source: this.maintenance,
    computation: (plan, previous) => previous?.value ?? plan,
  });
  protected readonly load = together(this.properties, this.plans);
  protected readonly loaded = computed(() => !!this.properties.data() && (!this.id || !!this.maintenance()));

  protected readonly form = new FormGroup({
    name: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, CustomValidators.notBlank],
    }),
    description: new FormControl('', { nonNullable: true }),
    next_do_date: new FormControl<PickedDay>(null, Validators.required),
    frequency_number: new FormControl<number | null>(null, Validators.required),
    frequency: new FormControl<PlanFrequency | null>(null, Validators.required),
    address_id: new FormControl<number | null>(null, Validators.required),
    item_relation: new FormControl<'yes' | 'no'>({ value: 'no', disabled: !!this.id }, { nonNullable: true }),
    room_object_id: new FormControl<number | null>({ value: null, disabled: !!this.id }),
  });
  protected readonly submission = new Submission(this.form, () => {
    const plan = this.maintenance();
    return plan && formValues(plan);
  });
  protected readonly addressId = toSignal(this.form.controls.address_id.valueChanges);
  protected readonly relation = toSignal(this.form.controls.item_relation.valueChanges);
  protected readonly items = query(() => {
    const id = this.addressId();
    return id ? this.genome.roomsObjects(id) : null;
  });

  protected readonly timeframes = TIMEFRAMES;
  protected readonly relations = RELATIONS;
  protected readonly numbers = NUMBERS;
  protected readonly propertyOptions = computed(() => parseAddressList(this.properties.data() ?? []));
  protected readonly itemOptions = computed(() =>
    this.items.data()?.map(({ id, name }) => ({ value: id, viewValue: name, isName: true })),
  );

  protected readonly formError = signal(false);
  private readonly saves = new SaveQueue(() => this.updateRecurringTask(), 1000);
  /** The fields that were changed since the last save. */
  private readonly unsent = new Set<string>();
  protected readonly savingLine = computed(() => {
    if (this.submission.error()) return '';
    return this.saves.unsaved() || this.formError() ? 'Saving Changes..' : 'All Changes Saved.';
  });

  private readonly creation = new SingleCreation(
    this.plansService.maintenancePlans(),
    ({ address, name }) => [address?.id, name],
  );
  private isDeleting = false;

  constructor() {
    const { address_id } = this.form.controls;
    address_id.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe(() => address_id.dirty && this.followProperty());
    this.form.statusChanges
      .pipe(takeUntilDestroyed())
      .subscribe((status) => status === 'VALID' && this.formError.set(false));
    if (this.id) {
      leaveWhen(
        () => !!this.plans.data() && !this.plans.fetching() && !this.maintenance() && !this.isDeleting,
        'recurring-maintenance',
      );
      for (const name of Object.keys(this.form.controls)) {
        const control = this.form.get(name);
        // Ignores values that a read fills in: they leave the field pristine.
        control?.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => {
          if (!control.dirty) return;
          this.unsent.add(name);
          this.saves.push(null);
        });
      }
      return;
    }
    keepEntered(this.form, () => this.submission.changes());
    leaveWithoutProperty(this.properties.data);
    const { property } = pageProperty();
    effect(() => {
      const id = property()?.id;
      if (id && !this.addressId()) untracked(() => address_id.setValue(id));
    });
  }

  protected dropItem(): void {
    const { room_object_id } = this.form.controls;
    room_object_id.markAsDirty();
    room_object_id.setValue(null);
  }

  protected readonly saveMaintenance = async (): Promise<void> => {
    const plan = this.checkedPlan();
    if (!plan) return;
    try {
      await this.creation.save([plan.address_id, plan.name], {
        create: () => this.plansService.createMaintenancePlan(plan),
        update: (id) => this.plansService.updateMaintenancePlan(id, plan),
      });
    } catch (error) {
      return this.submission.error.set(errorMessage(error));
    }
    this.form.markAsPristine();
    void this.onboarding.markGoalAsCompleted('addRecurringMaintenance');
    await this.panel.leavePage(this.params);
  };

  protected async deleteRecurringTask(): Promise<void> {
    // Saves the last input now: once the plan is deleted, that would fail.
    void this.saves.flush();
    this.isDeleting = true;
    const isDeleted = await this.confirmService.confirm({
      title: 'Delete Recurring Task?',
      body: 'You cannot undo this action.',
      backText: 'Go Back',
      confirmText: 'Delete',
      isDestructive: true,
      confirmAction: () => this.plansService.deleteMaintenancePlan(this.id),
      onFailure: (message) => this.submission.error.set(message),
    });
    this.isDeleting = isDeleted;
    if (isDeleted) await this.panel.leavePage(this.params);
  }

  protected async shareTask(): Promise<void> {
    const plan = this.maintenance();
    if (!plan?.address?.id) return this.util.showError('Unable to share task: Missing task information');
    await copyShareLink(this.util, `recurring-tasks/${plan.address.id}/${plan.id}`, {
      copied: 'Task URL copied to clipboard!',
      failed: 'Failed to share task. Please try again.',
    });
  }

  /** At the plan's original property, the original item returns. At any other, the person can choose an item. */
  private followProperty(): void {
    const { address_id, item_relation, room_object_id } = this.form.controls;
    const opened = this.openedPlan();
    this.dropItem();
    if (!opened) return;
    const { address_id: home, item_relation: relation, room_object_id: item } = formValues(opened);
    const isBack = address_id.value === home;
    if (isBack) this.form.patchValue({ item_relation: relation, room_object_id: item });
    for (const control of [item_relation, room_object_id]) {
      control.markAsDirty();
      if (isBack) control.disable();
      else control.enable();
    }
  }

  private async updateRecurringTask(): Promise<void> {
    this.formError.set(!this.submission.check());
    const { next_do_date } = this.submission.changes();
    const entered = this.entered();
    // Leaves out empty required fields until they are filled in.
    const mine = Object.entries(entered).filter(
      ([name]) => !this.form.get(name)?.invalid && this.unsent.delete(name),
    );
    if (!mine.length) return;
    try {
      // Reads the plan first: it is sent whole, and other people may have changed the rest.
      const plans = await this.queries.fetch(this.plansService.maintenancePlans(), 0);
      const stored = plans.find(({ id }) => id === this.id);
      const whole = { ...entered, ...(stored && formValues(stored)), ...Object.fromEntries(mine) };
      await this.plansService.updateMaintenancePlan(this.id, whole as WrittenPlan);
      // Only the date follows later reads: the back end moves it on when its day has come.
      this.submission.markAsSaved({ next_do_date });
    } catch (error) {
      for (const [name] of mine) this.unsent.add(name);
      this.submission.error.set(errorMessage(error));
      throw error;
    }
  }

  private entered() {
    const { next_do_date, ...rest } = this.form.getRawValue();
    return { ...rest, next_do_date: sentDay(next_do_date) };
  }

  /** The plan to save. If a required field is empty, shows the errors and returns undefined. */
  private checkedPlan(): WrittenPlan | undefined {
    const isValid = this.submission.check();
    this.formError.set(!isValid);
    const { address_id, frequency_number, frequency, next_do_date, ...rest } = this.entered();
    if (!isValid || !address_id || !frequency_number || !frequency || !next_do_date) return undefined;
    return { ...rest, address_id, frequency_number, frequency, next_do_date };
  }
}

function formValues({
  name,
  description,
  next_do_date,
  frequency_number,
  frequency,
  address,
  room_object,
}: MaintenancePlan) {
  return {
    name,
    description,
    next_do_date,
    frequency_number,
    frequency,
    address_id: address?.id ?? null,
    room_object_id: room_object?.id ?? null,
    item_relation: room_object ? ('yes' as const) : ('no' as const),
  };
}
