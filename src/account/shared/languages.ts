import type { SelectItem } from '~/models/select-item';

export const LANGUAGES: SelectItem<string>[] = [
  { value: 'en', viewValue: 'English' },
  { value: 'pt', viewValue: 'Portuguese' },
  { value: 'es', viewValue: 'Spanish' },
  { value: 'ru', viewValue: 'Russian' },
  { value: 'fr', viewValue: 'French' },
  { value: 'de', viewValue: 'German' },
];
