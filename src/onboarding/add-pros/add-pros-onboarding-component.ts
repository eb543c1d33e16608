import { Component, computed, inject } from '@angular/core';
import { FormArray, FormGroup } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { keepEntered } from '~/core/forms/keep-entered';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { together } from '~/core/data/together';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { isRefusal } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import type { SelectItem } from '~/models/select-item';
import { NewProFieldsComponent } from '~/pros/shared/new-pro/new-pro-fields-component';
import { propertyName } from '~/pros/shared/pro-places';
import { ProsService } from '~/pros/shared/pros-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { ChoiceCardComponent } from '~/ui-kit/layout/choice-card/choice-card-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import type { CreateConciergeActionParams } from '../create-concierge-action/create-concierge-action-params';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';
import {
  type KeptEntry,
  type ProEntry,
  completeEmail,
  isFilled,
  keptOf,
  newProOf,
  proEntry,
} from './pro-entry';

/** Adds the pros with whom the customer already works, all at once. */
@Component({
  selector: 'app-add-pros-onboarding',
  imports: [
    ButtonComponent,
    CardComponent,
    ChoiceCardComponent,
    FormDirective,
    LoadErrorComponent,
    NewProFieldsComponent,
    RadioButtonComponent,
    SelectComponent,
    StepFrameComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './add-pros-onboarding-component.html',
  styles: `
    @use 'icon-lines';
  `,
})
export class AddProsOnboardingComponent {
  private readonly host = stepHost();
  private readonly client = inject(ClientService);
  private readonly prosService = inject(ProsService);
  private readonly queries = inject(QueryClient);
  private readonly util = inject(UtilService);

  private readonly properties = query(() => this.client.properties);
  private readonly categories = query(() => this.prosService.serviceCategories);
  protected readonly reads = together(this.properties, this.categories);

  protected readonly categoryItems = computed(() =>
    (this.categories.data() ?? []).map(({ id, name }) => ({ viewValue: name, value: id })),
  );
  protected readonly propertyItems = computed(() =>
    (this.properties.data() ?? []).map((property) => ({
      viewValue: propertyName(property),
      value: property.id,
      isName: true,
    })),
  );
  protected readonly whereToAddItems: SelectItem<string>[] = [
    { viewValue: 'All Properties', value: 'all' },
    { viewValue: 'Select Properties', value: 'select' },
  ];

  /** Entries that were sent are locked. */
  protected readonly pros = new FormArray([proEntry()]);
  protected readonly submission = new Submission(new FormGroup({ pros: this.pros }));
  protected readonly isFilled = isFilled;

  protected readonly addPros = pressAction(async () => {
    await this.unlockMissing();
    const entries = this.pros.controls.filter((pro) => pro.enabled && isFilled(pro));
    entries.forEach(completeEmail);
    this.submission.check();
    const hasPro = entries.length > 0 || this.pros.controls.some((pro) => pro.disabled);
    if (!hasPro || entries.some((pro) => pro.invalid)) {
      return this.util.showWarning('Please add more information about your pros.');
    }
    if (entries.length) await this.create(entries);
    await this.host.finish('addPros', 'Pros added successfully');
  });

  constructor() {
    const { pros: kept = [] } = inject(PageParams).get<{ pros: KeptEntry[] }>('entered') ?? {};
    for (const _ of kept.slice(1)) this.pushEmptyForm();
    keepEntered(this.submission.form, () => ({ pros: this.pros.controls.map(keptOf) }));
    for (const [index, { isSent }] of kept.entries()) if (isSent) this.pros.at(index).disable();
  }

  protected pushEmptyForm(): void {
    this.pros.push(proEntry());
  }

  protected goToUploadPros(): Promise<void> {
    const isEntered = this.pros.controls.some((pro) => pro.enabled && isFilled(pro));
    return this.host.open('createConciergeAction', {
      flow: 'addPros',
      ...(isEntered && { unfinished: 'addPros' }),
    } satisfies CreateConciergeActionParams);
  }

  private async create(entries: readonly ProEntry[]): Promise<void> {
    const allProperties = this.propertyItems().map(({ value }) => value);
    const homekeepers = entries.map((pro) => newProOf(pro, allProperties));
    for (const pro of entries) pro.disable();
    try {
      await this.prosService.createManyPros({ homekeepers });
    } catch (error) {
      if (isRefusal(error)) for (const pro of entries) pro.enable();
      // Without an answer, unlocks only the pros that have not arrived.
      else await this.unlockMissing();
      if (entries.some((pro) => pro.enabled)) throw error;
    }
  }

  /** Unlocks the entries that were sent but have not arrived, so that they are sent again. */
  private async unlockMissing(): Promise<void> {
    const sent = this.pros.controls.filter((pro) => pro.disabled);
    if (!sent.length) return;
    const known = await this.queries.fetch(this.prosService.all, 0);
    const emails = new Set(known.map(({ email }) => email?.toLowerCase()));
    for (const pro of sent) {
      if (!emails.has(pro.getRawValue().contact.email.trim().toLowerCase())) pro.enable();
    }
  }
}
