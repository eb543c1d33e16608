/** Keeps a value in local storage. Null, undefined and an empty text remove what the key holds. */
export function keepLocally(key: string, value: string | number | boolean | null | undefined): void {
  if (value === null || value === undefined || value === '') localStorage.removeItem(key);
  else localStorage.setItem(key, String(value));
}
