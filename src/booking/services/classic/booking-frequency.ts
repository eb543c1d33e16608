import { FREQUENCIES, type Frequency } from '../frequencies';

/** Weekly to three times a week. */
export function getFrequency(): Frequency[] {
  return FREQUENCIES.slice(1, 4);
}

export function getAllFrequenciesOneTimeLast(): Frequency[] {
  return FREQUENCIES.slice(1, 6);
}

export function getAllFrequenciesOneTimeFirst(): Frequency[] {
  return getAllFrequenciesOneTimeLast().reverse();
}
