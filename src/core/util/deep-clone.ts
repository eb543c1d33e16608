/** A copy as the back end would get it: dates become texts, functions and `undefined` are left out. */
export function deepClone<T>(value: T): T {
  return value === undefined ? value : (JSON.parse(JSON.stringify(value)) as T);
}
