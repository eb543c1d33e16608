/** One option of a choice field. */
export interface SelectItem<T = string | number | boolean> {
  /** The number 1 and the text "1" are different values. */
  value: T;
  /** The label, in English. */
  viewValue: string;
  /** Whether the label is the name of a property or a pro, which is not translated. */
  isName?: boolean;
  /** An image path; for the header select also the name of a glyph, such as "home". */
  icon?: string;
  isRecommended?: boolean;
  /** Second and third line of a rich row of the header select. */
  subtitle?: string;
  metadata?: string;
  /** A short tag and a second line of a radio option. */
  savingsTag?: string;
  extraText?: string;
}
