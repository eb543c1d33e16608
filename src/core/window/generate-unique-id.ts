/** For cookies and upload folders: a random part, the time in epoch ms, and another random part. */
export function generateUniqueId(): string {
  return `${randomPart()}-${Date.now()}-${randomPart()}`;
}

function randomPart(): string {
  return Array.from(crypto.getRandomValues(new Uint32Array(2)), (number) => number.toString(36)).join('');
}
