import type { Signal } from '@angular/core';
import type { SelectItem } from '~/models/select-item';

/** What the drop-down list needs to know about its field. */
export interface ChoiceField {
  id: Signal<string>;
  labelId: Signal<string>;
  errorId: Signal<string>;
  label: Signal<string | null | undefined>;
  /** Whether the label is visible above the field. */
  hasLabel: Signal<boolean>;
  helperText: Signal<string | null | undefined>;
  isDisabled: Signal<boolean>;
  invalid: Signal<boolean>;
  options: Signal<readonly SelectItem<unknown>[]>;
  innerValue: Signal<unknown>;
  /** The text of the closed list. */
  text: Signal<string>;
  multiple: Signal<boolean>;
  hasSearch: Signal<boolean>;
  searchPlaceholder: Signal<string>;
  choose(value: unknown): void;
}
