/** Samples between -1 and 1 as base64 of 16-bit little-endian PCM. */
export function encodePcm(samples: Float32Array): string {
  const pcm = new DataView(new ArrayBuffer(samples.length * 2));
  samples.forEach((sample, index) => {
    const clamped = Math.max(-1, Math.min(1, sample));
    pcm.setInt16(index * 2, clamped * (clamped < 0 ? 32768 : 32767), true);
  });
  return btoa(String.fromCharCode(...new Uint8Array(pcm.buffer)));
}

export function decodePcm(base64: string): Float32Array<ArrayBuffer> {
  const pcm = new DataView(Uint8Array.from(atob(base64), (byte) => byte.charCodeAt(0)).buffer);
  const length = Math.floor(pcm.byteLength / 2);
  return Float32Array.from({ length }, (_, index) => pcm.getInt16(index * 2, true) / 32768);
}
