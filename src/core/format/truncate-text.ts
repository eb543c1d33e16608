/** Cuts a longer text after `max` characters, but no emoji in half, and adds "...". */
export function truncateText(text: string, max: number): string {
  const characters = [...text];
  return characters.length > max ? `${characters.slice(0, max).join('')}...` : text;
}
