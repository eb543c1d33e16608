import {
  Component,
  type ElementRef,
  afterRenderEffect,
  computed,
  effect,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { nameOf } from '~/core/format/name-of';
import { FormDirective } from '~/core/forms/form-directive';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { COPY_FAILED, CopyMark } from '~/core/util/copy-mark';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import { CommunicationService } from '~/messages/shared/communication-service';
import { formatSmartNumber, hasBothNumbers } from '~/messages/shared/proxy-number';
import type { Pro } from '~/models/pro';
import type { SelectItem } from '~/models/select-item';
import { privatePros } from '~/pros/shared/pro-filters';
import { ProsService } from '~/pros/shared/pros-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { isStepDone } from '../shared/onboarding-flow';
import { OnboardingProvider } from '../shared/onboarding-provider';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';
import { changeMessage } from './change-message';
import { ProNotices } from './pro-notices';

const box = (isOn: boolean) => new FormControl(isOn, { nonNullable: true });

/** Sends the account's pros a message about the change, or helps to copy it. This needs pros and a number first. */
@Component({
  selector: 'app-notify-pros-of-change-onboarding',
  imports: [
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    FormDirective,
    ImageComponent,
    LoadErrorComponent,
    RadioButtonComponent,
    StepFrameComponent,
    TextComponent,
    TextareaComponent,
    TranslatePipe,
  ],
  templateUrl: './notify-pros-of-change-onboarding-component.html',
  styleUrl: './notify-pros-of-change-onboarding-component.scss',
})
export class NotifyProsOfChangeOnboardingComponent {
  private readonly host = stepHost();
  private readonly client = inject(ClientService);
  private readonly communication = inject(CommunicationService);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly prosService = inject(ProsService);
  private readonly util = inject(UtilService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  protected readonly notices = inject(ProNotices);
  protected readonly nameOf = nameOf;

  private readonly goals = query(() => this.onboarding.goals);
  private readonly me = query(() => this.client.me);
  private readonly allPros = query(() => this.prosService.all);
  private readonly numbers = query(() => this.communication.proxyNumbers);
  protected readonly reads = together(this.goals, this.me, this.allPros, this.numbers);

  protected readonly hasPros = computed(() => isStepDone(this.goals.data() ?? [], 'addPros'));
  protected readonly hasNumber = computed(
    () =>
      isStepDone(this.goals.data() ?? [], 'enableGuestSmartNumber') ||
      hasBothNumbers(this.numbers.data() ?? []),
  );
  protected readonly isReady = computed(() => this.hasPros() && this.hasNumber());
  /** Waits for fresh goals: older ones would ask again for the step that was just done. */
  protected readonly isLoading = computed(
    () => this.reads.pending() || (!this.isReady() && this.goals.fetching()),
  );

  protected readonly features = new FormGroup({
    useTodos: box(true),
    sendingRequests: box(true),
    useInvoicing: box(false),
    useTimeTracking: box(false),
  });
  private readonly changes = toSignal(this.features.valueChanges);
  private readonly generatedMessage = computed(() => {
    this.changes();
    const { current_user, customer_account } = this.me.data() ?? {};
    const number = this.numbers.data()?.find(({ number_type }) => number_type === 'homekeeper')?.phone_number;
    return changeMessage(
      current_user?.name || translate('[YOUR NAME]'),
      customer_account?.account_name || customer_account?.name || translate('[YOUR BUSINESS]'),
      number && formatSmartNumber(number),
      this.features.getRawValue(),
    );
  });
  protected readonly messageText = new FormControl('', { nonNullable: true });

  protected readonly howToSendItems: SelectItem<'sms' | 'copy'>[] = [
    { value: 'sms', viewValue: 'Automatically - send SMS to my pros for me' },
    { value: 'copy', viewValue: "Manually - I'll copy and paste the message" },
  ];
  protected readonly howToSend = new FormControl<'sms' | 'copy'>('sms', { nonNullable: true });
  protected readonly copied = new CopyMark();
  private didCopyMessage = false;

  protected readonly pros = computed(() => privatePros(this.allPros.data() ?? []));
  /** The chosen pros, in the order of their messages. Null until the person has chosen, which means all. */
  private readonly chosenIds = signal<readonly number[] | null>(null);
  private readonly selectedIds = computed(() => this.chosenIds() ?? this.pros().map(({ id }) => id));
  protected readonly statuses = computed(() => this.notices.statuses(this.pros()));
  private readonly progress = viewChild<ElementRef<HTMLElement>>('progress');

  protected readonly sendSMSToPros = pressAction(async () => {
    const known = new Map(this.pros().map((pro) => [pro.id, pro]));
    const pros = this.selectedIds().flatMap((id) => known.get(id) ?? []);
    const sent = await this.notices.send(this.message(), pros);
    const failed = pros.length - sent;
    if (!sent) return this.util.showError('Failed to send messages to pros');
    if (!failed) return this.complete();
    this.util.showWarning(
      translate('Message sent to {sent} pros. Failed for {failed} pros.', { sent, failed }),
    );
  });

  protected readonly markStepComplete = pressAction(async () => {
    if (!this.didCopyMessage) return this.util.showError('Please copy the message first');
    await this.complete();
  });

  protected readonly goToMyProsPage = async () => {
    this.panel.closeRightSidePanel();
    await this.navCtrl.navigateRoot('my-pros');
  };
  protected readonly goToSmartNumberPage = () =>
    this.host.open('enableGuestSmartNumber', { redirectAfterSmartNumber: 'notifyProsOfChange' });

  constructor() {
    effect(() => this.messageText.setValue(this.generatedMessage()));
    // Scrolls to the progress, which stands below the button and is usually out of sight.
    afterRenderEffect(() => {
      if (this.notices.isSending()) this.progress()?.nativeElement.scrollIntoView({ block: 'nearest' });
    });
  }

  protected isSelected({ id }: Pro): boolean {
    return this.selectedIds().includes(id);
  }

  protected updateSelectedPros({ id }: Pro): void {
    const ids = this.selectedIds();
    this.chosenIds.set(ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id]);
  }

  protected async copyMessage(): Promise<void> {
    if (await this.copied.copy(this.message())) this.didCopyMessage = true;
    else this.util.showError(COPY_FAILED);
  }

  private message(): string {
    return this.messageText.value.trim() ? this.messageText.value : this.generatedMessage();
  }

  private complete(): Promise<void> {
    return this.host.finish('notifyProsOfChange', 'Onboarding step completed!');
  }
}
