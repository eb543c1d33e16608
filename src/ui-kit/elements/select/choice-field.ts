import type { Signal } from '@angular/core';
import type { SelectItem } from '~/models/select-item';

/** What the drop-down list has to know of the field that it belongs to. */
export interface ChoiceField {
  id: Signal<string>;
  labelId: Signal<string>;
  errorId: Signal<string>;
  label: Signal<string | null | undefined>;
  /** Whether the label stands above the field, for all to see. */
  hasLabel: Signal<boolean>;
  helperText: Signal<string | null | undefined>;
  isDisabled: Signal<boolean>;
  invalid: Signal<boolean>;
  options: Signal<readonly SelectItem<unknown>[]>;
  innerValue: Signal<unknown>;
  /** What the closed list says. */
  text: Signal<string>;
  multiple: Signal<boolean>;
  hasSearch: Signal<boolean>;
  searchPlaceholder: Signal<string>;
  choose(value: unknown): void;
}
