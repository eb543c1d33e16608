/** For the name of a file that shows somebody's home. Its address is public, so the time is followed by 24 random digits. */
export function secretStamp(): string {
  const digits = Array.from(crypto.getRandomValues(new Uint32Array(24)), (number) => number % 10);
  return `${Date.now()}${digits.join('')}`;
}
