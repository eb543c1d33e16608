const TOKENS = {
  water: '--vesk-map-water',
  land: '--vesk-map-land',
  coast: '--vesk-map-coast',
  border: '--vesk-map-border',
  town: '--vesk-map-town',
  sky: '--vesk-map-sky',
  building: '--vesk-map-building',
  accent: '--vesk-accent',
  text: '--vesk-text-muted',
} as const;

export type MapColors = Readonly<Record<keyof typeof TOKENS, string>>;

/** The colours of the present look: the map draws on a canvas, which knows no variables. */
export function readMapColors(): MapColors {
  const style = getComputedStyle(document.body);
  const colors = Object.entries(TOKENS).map(([name, token]) => [name, style.getPropertyValue(token).trim()]);
  return Object.fromEntries(colors) as MapColors;
}
