/** The parts of a Base64 data URL; null for any other text. */
export function parseDataUrl(text: string): { type: string; base64: string } | null {
  const comma = text.indexOf(',');
  const [type = '', ...attributes] = text.slice('data:'.length, comma).split(';');
  if (!text.startsWith('data:') || attributes.at(-1) !== 'base64') return null;
  return { type, base64: text.slice(comma + 1) };
}

/** Throws if the text is no valid Base64. */
export function decodeBase64(base64: string): Uint8Array<ArrayBuffer> {
  const text = atob(base64);
  const bytes = new Uint8Array(text.length);
  // `Uint8Array.from` takes ten times as long, which would freeze the page for seconds with a video.
  for (let i = 0; i < text.length; i++) bytes[i] = text.charCodeAt(i);
  return bytes;
}

export function toDataUrl(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(new Error('This file could not be read.', { cause: reader.error }));
    reader.readAsDataURL(file);
  });
}
