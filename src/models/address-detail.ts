/** One fact about a property's building. */
export interface AddressDetail {
  key: 'build_type' | 'roof_type' | 'square_feet';
  /** For a choice, the key of one of `value_options`. */
  value: string | number | null;
  value_options?: { key: string; label: string }[];
}
