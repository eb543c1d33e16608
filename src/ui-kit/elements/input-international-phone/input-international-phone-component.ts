import type { ElementRef } from '@angular/core';
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  output,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import type { MaskitoOptions } from '@maskito/core';
import { maskitoTransform } from '@maskito/core';
import type { IntlTelInputInterface, Iti, Iso2 } from 'intl-tel-input';
import { closeOnBack } from '~/core/navigation/close-on-back';
import { displayLanguage, translate } from '~/core/translation/translation-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { BlockCopyPasteDirective } from '../../layout/block-copy-paste/block-copy-paste-directive';
import { BoxTextDirective } from '../form-field/box-text-directive';
import { FieldFrameComponent } from '../form-field/field-frame-component';
import { FormField } from '../form-field/form-field';
import { patternMask, phoneMask, withoutCountryCode } from '../input/input-mask';
import { digitsOf, looksLikePhone, nationalDigits, roughNumber } from './phone-number';

let rules: Promise<unknown> | undefined;

/** A phone number of any country. The control holds it in international form, such as +15551234567. */
@Component({
  selector: 'vesk-input-international-phone',
  imports: [BlockCopyPasteDirective, BoxTextDirective, FieldFrameComponent, MaskitoDirective, TranslatePipe],
  templateUrl: './input-international-phone-component.html',
  styleUrl: './input-international-phone-component.scss',
  // Styles the list of countries outside this element, too.
  encapsulation: ViewEncapsulation.None,
})
export class InputInternationalPhoneComponent extends FormField<string> {
  override readonly label = input<string | null | undefined>('Phone');
  override readonly icon = input<string | null | undefined>('assets/svg/phone-portrait.svg');
  override readonly errorMessage = input<string | null | undefined>('Please enter a valid phone.');
  readonly defaultCountryCode = input('US');
  readonly autoComplete = input('tel-national');
  /** "+" and the dial code of the chosen country: once at the start, then with every change. */
  readonly countryCodeChange = output<string>();

  private readonly box = viewChild.required<ElementRef<HTMLInputElement>>('box');
  private readonly countryBox = viewChild.required<ElementRef<HTMLInputElement>>('countryBox');
  private readonly dialCode = signal('1');
  /** The digits without the dial code. If the country of a typed number is not known, all digits with their "+". */
  private readonly digits = signal('');
  private library?: IntlTelInputInterface;
  private widget?: Iti;
  private readonly isChoosingCountry = signal(false);
  private isWriting = false;
  /** Whether the value was made before the countries' rules were loaded. They may change it. */
  private isRough = false;

  private readonly nationalMask = computed(() =>
    this.dialCode() === '1' ? phoneMask : patternMask('0'.repeat(23)),
  );
  /** The same mask for all countries: a typed "+44" changes the country between two keys. */
  protected readonly mask: MaskitoOptions = {
    mask: ({ value }) => (value.startsWith('+') ? /^\+\d*$/ : this.nationalMask().mask),
    preprocessors: [
      (entered, action) => (this.dialCode() === '1' ? withoutCountryCode(entered, action) : entered),
    ],
  };
  protected readonly text = computed(() => maskitoTransform(this.digits(), this.mask));

  protected override readonly validator = ({ value }: AbstractControl) =>
    !digitsOf(String(value ?? '')) || this.isPhone(String(value)) ? null : { phone: { valid: false } };

  constructor() {
    super();
    closeOnBack(this.isChoosingCountry, () => this.widget?.closeCountrySelector());
    let isDestroyed = false;
    inject(DestroyRef).onDestroy(() => {
      isDestroyed = true;
      this.widget?.destroy();
    });
    afterNextRender(async () => {
      const { default: library } = await import('intl-tel-input');
      if (!isDestroyed) this.createWidget(library);
    });
    effect(() => {
      const isDisabled = this.isDisabled();
      this.widget?.setDisabled(isDisabled);
    });
  }

  override writeValue(value: string | null | undefined) {
    super.writeValue(value);
    this.isRough = false;
    this.showNumber(String(value ?? ''));
  }

  protected type(text: string) {
    // If a "+44" is typed before other digits, the text up to the caret tells the country.
    this.showNumber(text, text.slice(0, this.box().nativeElement.selectionStart ?? undefined));
    this.tellNumber();
  }

  /** Loads the rules of all countries. They are heavy, and needed only to enter a number. */
  protected async loadRules() {
    if (!this.library) return;
    rules ??= this.library.attachUtils(() => import('intl-tel-input/utils'));
    await rules.catch((error: unknown) =>
      console.warn('Phone numbers are checked by their length only.', error),
    );
    if (this.isRough) this.tellNumber();
    this.validate();
  }

  private createWidget(library: IntlTelInputInterface) {
    const box = this.countryBox().nativeElement;
    // Puts the list of countries where no card clips it, and above a modal around the field.
    const parent = box.closest<HTMLElement>('.app-modal-layer') ?? document.body;
    this.library = library;
    this.widget = library(box, {
      initialCountry: this.defaultCountryCode().toLowerCase() as Iso2,
      countryNameLocale: displayLanguage(),
      uiTranslations: {
        searchPlaceholder: translate('Search'),
        searchEmptyState: translate('No results found'),
      },
      dropdownParent: parent,
      fullscreenParent: parent,
      placeholderNumberPolicy: 'OFF',
    });
    box.addEventListener('countrychange', () => {
      this.readCountry();
      if (!this.isWriting && this.digits()) this.tellNumber();
    });
    box.addEventListener('close:countryselector', () => this.isChoosingCountry.set(false));
    box.addEventListener('open:countryselector', () => {
      this.isChoosingCountry.set(true);
      // Names the library's dialog, which has no name.
      const id = box.parentElement?.querySelector('button')?.getAttribute('aria-controls');
      document.getElementById(id ?? '')?.setAttribute('aria-label', translate('Country'));
    });
    this.widget.setDisabled(this.isDisabled());
    this.readCountry();
    if (this.isRough) this.type(this.text());
    else this.showNumber(String(this.innerValue() ?? ''));
    // Loads the rules now if the person is in the box already.
    if (document.activeElement === this.box().nativeElement) void this.loadRules();
  }

  private readCountry() {
    this.dialCode.set(this.widget?.getSelectedCountry()?.dialCode ?? '1');
    this.countryCodeChange.emit(`+${this.dialCode()}`);
    this.validate();
  }

  /** Shows the country by its dial code, and the other digits in the box. */
  private showNumber(number: string, upToCaret = number) {
    this.isWriting = true;
    // Without "+" the country stays, or comes back if an unknown dial code has cleared it.
    this.widget?.setNumber(number.startsWith('+') ? upToCaret : '');
    this.isWriting = false;
    this.digits.set(nationalDigits(number, this.dialCode()));
  }

  private tellNumber() {
    const text = this.text();
    const digits = digitsOf(text);
    const { utils } = this.library ?? {};
    // The rules drop what is dialled inside the country only, such as the first 0 in Europe.
    const number = () =>
      utils?.formatNumber(`+${this.dialCode()}${digits}`, undefined, 'E164') ??
      roughNumber(digits, this.dialCode(), this.widget?.getSelectedCountry()?.nationalPrefix);
    this.value = digits && (text.startsWith('+') ? text : number());
    this.isRough = !utils;
  }

  private isPhone(number: string): boolean {
    const digits = nationalDigits(number, this.dialCode());
    // For North America, the library's rules would check only the length.
    if (this.dialCode() === '1') return looksLikePhone(digits, '1');
    const full = number.startsWith('+') ? number : `+${this.dialCode()}${digits}`;
    return this.library?.utils?.isValidNumber(full, undefined) ?? looksLikePhone(digits, this.dialCode());
  }
}
