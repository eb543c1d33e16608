/** A field of the stay itself, or a custom field of the account. */
export type MappedFieldType = 'OverridableVeskField' | 'UserCustomField';

/** A field that a mapping can fill. */
export interface OverridableField {
  id: number;
  field_name: string;
  type: MappedFieldType;
}

/** Which value of a source fills a field of its stays. A source has at most one mapping for each field. */
export interface ReservationSourceMapping {
  id: number;
  field: OverridableField;
  /** The text of a `MappingVariable`. If null, the field takes nothing from the source. */
  source_data: string | null;
  /** The field's name and type, if `field` lacks them. */
  field_name?: string;
  type?: MappedFieldType;
}

/** A value that a source offers. */
export interface MappingVariable {
  /** The variable's name in double braces. */
  variable: string;
  /** The text to store, if it differs from `variable`. */
  value?: string | null;
  example?: string | null;
}
