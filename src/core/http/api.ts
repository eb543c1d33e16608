type Value = string | number | boolean;
type Values = readonly Value[];
/** Query parameters; those without a value (`null`, `undefined`, `''`, `[]`) are left out. */
type QueryParameters = Readonly<Record<string, Value | Values | null | undefined>>;

/**
 * The address of a back-end call. Every value is encoded, lists are joined by ",".
 *
 *     api`api/v1/customer/addresses/${id}`
 *     api`api/v1/customer/cleanings/history?${{ page, per_page: 25, 'filters[address_ids]': ids }}`
 */
export function api(texts: TemplateStringsArray, ...values: (Value | Values | QueryParameters)[]): string {
  let address = texts[0] ?? '';
  values.forEach((value, index) => {
    address += isParameters(value) ? encodeParameters(value) : encodePart(value, address);
    address += texts[index + 1] ?? '';
  });
  return address.replace(/[?&]$/, '');
}

function isParameters(value: Value | Values | QueryParameters): value is QueryParameters {
  return typeof value === 'object' && !Array.isArray(value);
}

function encodeParameters(parameters: QueryParameters): string {
  return Object.entries(parameters)
    .filter(([, value]) => value !== null && value !== undefined && encode(value) !== '')
    .map(([name, value]) => `${encodeName(name)}=${encode(value as Value | Values)}`)
    .join('&');
}

/** Brackets stay as they are: "filters[address_ids]". */
function encodeName(name: string): string {
  return encodeURIComponent(name).replace(/%5[BD]/g, decodeURIComponent);
}

function encodePart(value: Value | Values, before: string): string {
  const part = encode(value);
  // Refuses "." and "..": a browser resolves them even when encoded, and would call another address.
  if (/^\.{1,2}$/.test(part) && !before.includes('?')) throw new Error(`"${part}" is no part of an address`);
  return part;
}

function encode(value: Value | Values): string {
  return [value].flat().map(encodeURIComponent).join(',');
}
