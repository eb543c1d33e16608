/** A field of the stay itself, or a custom field of the account. */
export type MappedFieldType = 'OverridableVeskField' | 'UserCustomField';

/** A field that a mapping may fill. */
export interface OverridableField {
  id: number;
  field_name: string;
  type: MappedFieldType;
}

/** Which value of a source fills a field of its stays. A source has at most one for each field. */
export interface ReservationSourceMapping {
  id: number;
  field: OverridableField;
  /** The text of a `MappingVariable`; null takes nothing from the source. */
  source_data: string | null;
  /** Where `field` lacks them. */
  field_name?: string;
  type?: MappedFieldType;
}

/** A value that a source offers. */
export interface MappingVariable {
  /** Its name in double braces. */
  variable: string;
  /** What to store, when not `variable`. */
  value?: string | null;
  example?: string | null;
}
