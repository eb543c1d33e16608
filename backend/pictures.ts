import { readFileSync } from 'node:fs';

const colors = ['#41825D', '#3B6FB6', '#B5543C', '#7A5BB0', '#B07D2B', '#2F8C8C'];

/** A letter on a coloured square, for samples that would have a photo or a logo. */
export function letterPicture(name: string): string {
  const letter = name.charAt(0).toUpperCase();
  const color = colors[(letter.codePointAt(0) ?? 0) % colors.length];
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><rect width="96" height="96" rx="20" fill="${color}"/><text x="48" y="66" font-family="sans-serif" font-size="52" font-weight="600" text-anchor="middle" fill="#fff">${letter}</text></svg>`;
  return `data:image/svg+xml,${encodeURIComponent(svg)}`;
}

/** A name on a coloured background, in place of a vendor's logo. */
export function namePicture(name: string): string {
  const color = colors[name.length % colors.length];
  const size = Math.min(40, Math.floor(290 / name.length));
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="216" height="96" viewBox="0 0 216 96"><rect width="216" height="96" rx="20" fill="${color}"/><text x="108" y="${48 + size * 0.35}" font-family="sans-serif" font-size="${size}" font-weight="600" text-anchor="middle" fill="#fff">${name}</text></svg>`;
  return `data:image/svg+xml,${encodeURIComponent(svg)}`;
}

const walls = ['#E9E2D6', '#D9E4E6', '#E8DCDC', '#DEE5D8'];

/** A bed, a sofa and a kitchen. */
const furniture = [
  (color: string) =>
    `<rect x="170" y="120" width="190" height="70" rx="10" fill="#8A6A4F"/><rect x="185" y="150" width="70" height="32" rx="10" fill="#fff"/><rect x="275" y="150" width="70" height="32" rx="10" fill="#fff"/><rect x="160" y="178" width="210" height="70" rx="12" fill="${color}"/><path d="M160 196h210" stroke="#fff" stroke-width="10"/>`,
  (color: string) =>
    `<rect x="170" y="145" width="180" height="70" rx="16" fill="${color}"/><rect x="152" y="182" width="216" height="56" rx="16" fill="${color}"/><path d="M180 200h160M260 150v50" stroke="#0003" stroke-width="3"/><path d="M175 238v12M345 238v12" stroke="#5B4636" stroke-width="8"/><rect x="220" y="55" width="80" height="55" fill="#fff" stroke="#8A6A4F" stroke-width="4"/>`,
  (color: string) =>
    `<path d="M165 45h210v55H165zM165 165h210v80H165z" fill="${color}"/><path d="M235 45v55M305 45v55M235 165v80M305 165v80" stroke="#0003" stroke-width="3"/><rect x="158" y="155" width="224" height="12" rx="3" fill="#fff"/><path d="M262 155v-22a10 10 0 0 1 20 0" fill="none" stroke="#889" stroke-width="5"/>`,
];

/** The drawing of a room, for a pro's photo. Each number shows another room. */
export function roomPicture(motif: number): Uint8Array<ArrayBuffer> {
  const room = `<rect width="400" height="300" fill="${walls[motif % walls.length]}"/><rect y="225" width="400" height="75" fill="#C2A383"/><rect x="35" y="50" width="95" height="115" fill="#BFDDF2" stroke="#fff" stroke-width="7"/><path d="M82 50v115M35 107h95" stroke="#fff" stroke-width="4"/>`;
  const things = furniture[motif % furniture.length]?.(colors[motif % colors.length] ?? '');
  return new TextEncoder().encode(
    `<svg xmlns="http://www.w3.org/2000/svg" width="800" height="600" viewBox="0 0 400 300">${room}${things}</svg>`,
  );
}

export const shortVideo = (): Uint8Array<ArrayBuffer> =>
  new Uint8Array(readFileSync(new URL('../public/assets/video/sample.mp4', import.meta.url)));
