/** The first `max` characters and "...". No emoji is cut in half. */
export function truncateText(text: string, max: number): string {
  const characters = [...text];
  return characters.length > max ? `${characters.slice(0, max).join('')}...` : text;
}
