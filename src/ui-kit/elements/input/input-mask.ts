import type { MaskitoOptions, MaskitoPlugin, MaskitoPostprocessor, MaskitoPreprocessor } from '@maskito/core';
import { maskitoUpdateElement } from '@maskito/core';
import { maskitoNumberOptionsGenerator } from '@maskito/kit';

/** A mask that the page defines. */
export interface InputMask {
  /**
   * "0" stands for a digit, "*" for a letter or digit, every other character for itself; what stands in square
   * brackets may be missing.
   */
  mask?: string;
  maxLength?: number;
  /** Shown before the text, unless the box is empty. */
  additionalCharacter?: string;
}

export function patternMask(pattern: string) {
  const places: Record<string, RegExp> = { '0': /\d/, '*': /[a-z\d]/i };
  return { mask: [...pattern.replace(/[[\]]/g, '')].map((char) => places[char] ?? char) };
}

/** Finds a mask of the kit by its name, or null. */
export function namedMask(name: string, currencySymbol = '$'): MaskitoOptions | null {
  switch (name) {
    case 'phone':
      return phoneMask;
    case 'currencyMask':
      return currencyMask(currencySymbol);
    case 'zipcode':
      return patternMask('00000');
    case 'integer':
      return { ...patternMask('0'.repeat(15)), postprocessors: [withoutLeadingZeros] };
    case 'number':
      return maskitoNumberOptionsGenerator({
        maximumFractionDigits: 2,
        thousandSeparator: '',
        minusSign: '-',
      });
    default:
      return null;
  }
}

/** Drops leading zeros: people who type after a "0" mean the new digits. */
const withoutLeadingZeros: MaskitoPostprocessor = ({ value, selection: [from, to] }) => {
  const zeros = /^0+(?=\d)/.exec(value)?.[0].length ?? 0;
  return { value: value.slice(zeros), selection: [Math.max(0, from - zeros), Math.max(0, to - zeros)] };
};

/** Drops the country code of numbers that browsers fill in or people paste: the mask has only ten places. */
export const withoutCountryCode: MaskitoPreprocessor = ({ elementState, data }) => {
  const shorten = (text: string) => text.replace(/^\s*\+?1\W*(?=\d{3}\W*\d{3}\W*\d{4})/, '');
  return { elementState: { ...elementState, value: shorten(elementState.value) }, data: shorten(data) };
};

export const phoneMask = { ...patternMask('(000) 000-0000'), preprocessors: [withoutCountryCode] };

function currencyMask(symbol: string): MaskitoOptions {
  const options = maskitoNumberOptionsGenerator({
    prefix: symbol,
    min: 0,
    maximumFractionDigits: 2,
    thousandSeparator: ',',
    decimalSeparator: '.',
  });
  return {
    ...options,
    preprocessors: [
      ({ elementState, data }) => ({ elementState, data: withDecimalPoint(data) }),
      ...(options.preprocessors ?? []),
    ],
    postprocessors: [
      ...(options.postprocessors ?? []),
      (state) => (/\d/.test(state.value) ? state : { value: '', selection: [0, 0] }),
    ],
    plugins: [...(options.plugins ?? []), completeDecimals],
  };
}

/**
 * Reads "12,50" as 12.50 dollars, not as 1,250: up to two digits after the last comma or point are cents, and the
 * others separate thousands. A currency or a blank may follow, as in "1.234,50 €". The keypads of many countries have a
 * comma in place of the point, so a comma alone becomes a point there.
 */
function withDecimalPoint(entered: string): string {
  if (entered === ',') return (1.5).toLocaleString().includes(',') ? '.' : entered;
  return entered.replace(
    /(\d[\d\s.,]*)?[.,](\d{1,2})(?=\D*$)/,
    (_amount, whole: string | undefined, cents: string) => `${(whole ?? '').replace(/[.,]/g, '')}.${cents}`,
  );
}

/** "$12" becomes "$12.00" when the box is left, and before Enter sends the form. */
const completeDecimals: MaskitoPlugin = (element) => {
  const complete = () => {
    const [whole, decimals = ''] = element.value.split('.');
    if (whole && decimals.length < 2) maskitoUpdateElement(element, `${whole}.${decimals.padEnd(2, '0')}`);
  };
  const onKeydown = (event: KeyboardEvent) => {
    if (event.key === 'Enter') complete();
  };
  element.addEventListener('blur', complete);
  element.addEventListener('keydown', onKeydown);
  return () => {
    element.removeEventListener('blur', complete);
    element.removeEventListener('keydown', onKeydown);
  };
};
