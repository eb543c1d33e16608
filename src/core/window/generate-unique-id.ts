/** An identifier for cookies and upload folders: random part, epoch milliseconds, random part. */
export function generateUniqueId(): string {
  return `${randomPart()}-${Date.now()}-${randomPart()}`;
}

function randomPart(): string {
  return Array.from(crypto.getRandomValues(new Uint32Array(2)), (number) => number.toString(36)).join('');
}
