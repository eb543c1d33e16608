const colors = ['#41825D', '#3B6FB6', '#B5543C', '#7A5BB0', '#B07D2B', '#2F8C8C'];

/** A picture with a letter on a colour, for sample records that would have a photo or a logo. */
export function letterPicture(name: string): string {
  const letter = name.charAt(0).toUpperCase();
  const color = colors[(letter.codePointAt(0) ?? 0) % colors.length];
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><rect width="96" height="96" rx="20" fill="${color}"/><text x="48" y="66" font-family="sans-serif" font-size="52" font-weight="600" text-anchor="middle" fill="#fff">${letter}</text></svg>`;
  return `data:image/svg+xml,${encodeURIComponent(svg)}`;
}
