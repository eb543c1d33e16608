export function readCookie(name: string): string | null {
  const entry = document.cookie.split('; ').find((text) => text.startsWith(`${name}=`));
  if (!entry) return null;
  const value = entry.slice(name.length + 1);
  try {
    return decodeURIComponent(value);
  } catch {
    return value;
  }
}

/** Sets a cookie for the whole site. A time in the past removes it. */
export function writeCookie(name: string, value: string, expires: Date): void {
  document.cookie = `${name}=${encodeURIComponent(value)}; path=/; expires=${expires.toUTCString()}; SameSite=Lax`;
}
