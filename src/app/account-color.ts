import { isLightColor } from '~/core/util/is-light-color';

/** The background in the application's own look. */
const DEFAULT = '#1D2125';

/** Gives the side menu, top bars and tabs the colour that the account has chosen for them. */
export function applyAccountColor(): void {
  const stored = localStorage.getItem('custom.background') ?? '';
  const color = /^#[\da-f]{6}$/i.test(stored) && stored.toUpperCase() !== DEFAULT ? stored : null;
  const { classList, style } = document.body;
  classList.toggle('account-color', color !== null);
  classList.toggle('account-color-light', color !== null && isLightColor(color));
  style.setProperty('--account-color', color);
}
