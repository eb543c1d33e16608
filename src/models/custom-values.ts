/** A record's values of the account's custom fields, by `field_key`. */
export type CustomValues = Record<string, string | number | boolean | null>;
