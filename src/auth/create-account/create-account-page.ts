import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { LANGUAGES } from '~/account/shared/languages';
import { VeskSessionService } from '~/core/analytics/vesk-session-service';
import { environment } from '~/core/environment/environment';
import { titleCase } from '~/core/format/title-case';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { GiftCodeService } from '~/core/session/gift-code-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { TranslationService } from '~/core/translation/translation-service';
import { failureWith } from '~/core/util/failure-with';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import type { SelectItem } from '~/models/select-item';
import { CodesService } from '~/payments/shared/codes-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import type { LinkedPro } from '../shared/sign-up-state';
import { AccountCreation } from './account-creation';
import type { OwnerType, SignUpAnswers, SignUpFlow } from './sign-up-answers';
import { testimonialsOf } from './testimonials';
import { TestimonialsComponent } from './testimonials-component';

const ERROR_MS = 10_000;

const text = <T extends string = string>(value: NoInfer<T>, ...validators: ValidatorFn[]) =>
  new FormControl<T>(value, { nonNullable: true, validators });

/**
 * A page for signing up, which no route opens. A route would name the `flowType` in its data, and for the private flow
 * have the path parameters `hkId`, `proName` and `proTeamName`. The query may bring a `gift-code`.
 */
@Component({
  selector: 'app-create-account-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    InputComponent,
    RadioButtonComponent,
    ScrollWrapperComponent,
    SelectComponent,
    TestimonialsComponent,
    TextComponent,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './create-account-page.html',
  styles:
    '.benefit { display: flex; align-items: center; gap: 12px; } .benefit div { display: grid; gap: 4px; }',
})
export class CreateAccountPage {
  private readonly route = inject(ActivatedRoute).snapshot;
  private readonly codes = inject(CodesService);
  private readonly giftCodes = inject(GiftCodeService);
  private readonly translations = inject(TranslationService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly util = inject(UtilService);
  protected readonly window = inject(WindowService);

  protected readonly flow = (this.route.data['flowType'] ?? 'normal') as SignUpFlow;
  private readonly pro = this.flow === 'private' ? this.getPrivateParams() : undefined;
  protected readonly proNames = this.pro && {
    pro: titleCase(this.pro.proName),
    team: titleCase(this.pro.proTeamName),
  };
  protected readonly asksForType = this.flow === 'normal' || this.flow === 'private';
  protected readonly offersLogIn = ['normal', 'rental', 'company'].includes(this.flow);
  private readonly creation = new AccountCreation(this.flow, this.pro);

  protected readonly termsUrl = environment.terms_url;
  protected readonly salesEmail = environment.sales_email;
  protected readonly languages = LANGUAGES;
  protected readonly accountTypes: SelectItem<string>[] = [
    { value: 'regular', viewValue: 'For my home' },
    { value: 'rental', viewValue: 'I manage an Airbnb/rental' },
    { value: 'company', viewValue: 'For an office' },
  ];
  protected readonly ownerTypeItems: SelectItem<string>[] = [
    { value: 'own', viewValue: 'I own the properties' },
    { value: 'manage', viewValue: 'I manage properties for others' },
    { value: 'live_in_rental', viewValue: 'I just live in a rental' },
    { value: 'other', viewValue: 'Other' },
  ];
  protected readonly benefits = [
    {
      image: 'assets/img/tool-box.svg',
      header: 'Get Maintenance Tips',
      text: 'We will tell you what the manufacturer recommends for each item.',
    },
    {
      image: 'assets/img/house-sketch.svg',
      header: 'Create a Sharable Map',
      text: 'Your map will be with your checklist to help your pro visually get the job done right.',
    },
    {
      image: 'assets/img/light-bulb.svg',
      header: 'Clean Smarter',
      text: 'Knowing what is in your home helps you and any pros you use follow best practices for that exact thing.',
    },
  ];

  protected readonly form = new FormGroup({
    language: text(this.translations.getLanguage()),
    firstName: text('', CustomValidators.validateName),
    lastName: text('', CustomValidators.validateName),
    email: text('', Validators.required, CustomValidators.validateEmail),
    password: text('', Validators.required),
    type: text<SignUpAnswers['type']>(
      this.flow === 'rental' ? 'rental' : '',
      this.asksForType ? Validators.required : Validators.nullValidator,
    ),
    ownerType: text<OwnerType | ''>('', Validators.required),
    numberOfProperties: text('', Validators.required),
    accountName: text(''),
    terms: new FormControl(true, { nonNullable: true, validators: Validators.requiredTrue }),
  });
  protected readonly submission = new Submission(this.form);

  protected readonly type = toSignal(this.form.controls.type.valueChanges, {
    initialValue: this.form.controls.type.value,
  });
  protected readonly ownerType = toSignal(this.form.controls.ownerType.valueChanges);
  protected readonly agrees = toSignal(this.form.controls.terms.valueChanges, { initialValue: true });
  protected readonly quotes = computed(() => testimonialsOf(this.flow, this.type()));
  protected readonly giver = signal('');
  protected readonly giftError = signal('');
  private errorTimer?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(VeskSessionService).onboardingFlow = this.flow;
    this.selectType();
    void this.initReferral();
  }

  protected selectLanguage(): void {
    void this.translations.setLanguage(this.form.controls.language.value);
  }

  /** Only a rental must answer the questions about its business. */
  protected selectType(): void {
    const { type, ownerType, numberOfProperties } = this.form.controls;
    for (const control of [ownerType, numberOfProperties]) {
      if (type.value === 'rental') control.enable();
      else control.disable();
    }
  }

  protected selectOwnerType(): void {
    const { ownerType, numberOfProperties } = this.form.controls;
    if (ownerType.value === 'live_in_rental') numberOfProperties.setValue('1');
    else if (numberOfProperties.value === '1') numberOfProperties.setValue('');
  }

  protected openTerms(): void {
    void this.util.openUrl(this.termsUrl);
  }

  protected goToLoginPage(): void {
    void this.navCtrl.navigateForward('login');
  }

  protected readonly createAccount = async () => {
    if (!this.submission.check()) return;
    clearTimeout(this.errorTimer);
    this.giftError.set('');
    try {
      await this.signUp(this.form.getRawValue());
    } catch (error) {
      this.util.showError(errorMessage(error), ERROR_MS);
      this.submission.error.set(errorMessage(error));
      this.errorTimer = setTimeout(() => this.submission.error.set(''), ERROR_MS);
    }
  };

  @Loading({ bar: true })
  private async signUp(answers: SignUpAnswers): Promise<void> {
    if (!(await this.creation.createUser(answers))) return;
    // Locks the answers: the account was created from them, and `finish` still needs them.
    this.form.disable();
    await this.creation.finish(answers);
  }

  private async initReferral(): Promise<void> {
    const code = this.route.queryParamMap.get('gift-code');
    if (!code) return;
    try {
      const gift = await this.codes.validateGiftCode(code);
      this.giftCodes.apply(code);
      this.giver.set(gift.giver_name ?? '');
    } catch (error) {
      this.giftError.set(failureWith('{message} / Please check that you entered the correct URL', error));
    }
  }

  private getPrivateParams(): LinkedPro {
    const read = (name: string) => this.route.paramMap.get(name) ?? '';
    return {
      hkId: Number.parseInt(read('hkId')),
      proName: read('proName'),
      proTeamName: read('proTeamName'),
    };
  }
}
