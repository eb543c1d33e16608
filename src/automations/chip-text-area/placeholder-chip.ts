/** A label for a placeholder such as "{{12.guest.name}}". */
export interface PlaceholderChip {
  text: string;
  value: string;
}

/** A stored value, and all known placeholders: they show as chips where the value contains them. */
export interface ChipTextAreaBody {
  content: string;
  chips: readonly PlaceholderChip[];
}

export const PLACEHOLDER = /\{\{([^{}]+)\}\}/g;

/**
 * The known placeholders of a text with their positions. Quotes inside a placeholder and a final "." or "," are
 * ignored.
 */
export function chipsIn(text: string, chips: readonly PlaceholderChip[]) {
  return [...text.matchAll(PLACEHOLDER)].flatMap(({ 0: whole, 1: inner = '', index }) => {
    const value = `{{${inner.replace(/["']/g, '').replace(/[.,]$/, '')}}}`;
    const chip = chips.find((known) => known.value === value);
    return chip ? [{ chip, from: index, to: index + whole.length }] : [];
  });
}
