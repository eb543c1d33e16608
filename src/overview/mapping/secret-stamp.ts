/** Names a file that shows somebody's home. The file's address is public, so 24 random digits follow the time. */
export function secretStamp(): string {
  const digits = Array.from(crypto.getRandomValues(new Uint32Array(24)), (number) => number % 10);
  return `${Date.now()}${digits.join('')}`;
}
