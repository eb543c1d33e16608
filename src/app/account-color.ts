/** The ground of the application's own look. */
const DEFAULT = '#1D2125';

/** Gives the side menu, top bars and tabs the colour that the account has chosen for them. */
export function applyAccountColor(): void {
  const stored = localStorage.getItem('custom.background') ?? '';
  const color = /^#[\da-f]{6}$/i.test(stored) && stored.toUpperCase() !== DEFAULT ? stored : null;
  const { classList, style } = document.body;
  classList.toggle('account-color', color !== null);
  classList.toggle('account-color-light', color !== null && isLight(color));
  style.setProperty('--account-color', color);
}

/** Whether dark text reads better on it than white. */
function isLight(color: string): boolean {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((start) => {
    const part = parseInt(color.slice(start, start + 2), 16) / 255;
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue > 0.179;
}
