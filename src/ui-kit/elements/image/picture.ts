import { isDevMode } from '@angular/core';
import { inLook } from '~/core/theme/theme-service';
import { GLYPHS } from './glyphs';

export type Tone = 'accent' | 'red' | 'amber' | 'blue' | 'muted';

export interface Picture {
  url: string;
  /** An icon takes the colour of the text around it. All other pictures keep their own. */
  isGlyph: boolean;
  /** The colour that the picture's meaning or name asks for. */
  tone?: Tone;
}

const APPLICATION_PICTURE = /^\/?assets\/(svg|img|icon)\/(.+)\.(?:svg|png|jpg)$/;
const COLOR = /(^|[-_/])(?:dark-|light-|vesk-)?(white|black|grey|green|red|blue|yellow|gold)(?:[-_]|$)/;

// White and black icons take the colour of the text, which stands out in each look.
const TONES: Record<string, Tone | undefined> = {
  grey: 'muted',
  green: 'accent',
  red: 'red',
  blue: 'blue',
  yellow: 'amber',
  gold: 'amber',
};

// These icons are filled, because their outline says something else. All others are outlined.
const FILLED = new Set(['bookmark', 'ellipse', 'flag', 'heart', 'play', 'star', 'star-half', 'stop']);

/** What to show for an address: under `assets/` an icon or drawing of the application, otherwise the picture itself. */
export function picture(src: string): Picture {
  const [, folder, path] = APPLICATION_PICTURE.exec(src) ?? [];
  if (!folder || !path) return { url: src, isGlyph: false };

  const color = COLOR.exec(path)?.[2];
  const name = path.toLowerCase().replace(/ |%20/g, '_').replace(COLOR, '$1').replace(/[-_]$/, '');
  const entry =
    GLYPHS[name] ??
    GLYPHS[name.replace(/_\d+$/, '')] ??
    GLYPHS[name.slice(0, name.lastIndexOf('/') + 1)] ??
    (folder === 'svg' ? name : 'image');
  const [glyph = '', tone] = entry.split(' ') as [string, Tone?];
  const isGlyph = !glyph.startsWith('/');
  const url = isGlyph ? `assets/svg/${outlined(glyph)}.svg` : inLook(`assets/img${glyph}.svg`);
  if (isDevMode()) reportMissing(src, url, entry === 'image' && name !== 'image');

  return { url, isGlyph, tone: tone ?? (color ? TONES[color] : undefined) };
}

function outlined(glyph: string): string {
  return FILLED.has(glyph) || /^logo-|-(outline|sharp)$/.test(glyph) ? glyph : `${glyph}-outline`;
}

const checked = new Set<string>();

function reportMissing(src: string, url: string, isUnknown: boolean): void {
  if (checked.has(src)) return;
  checked.add(src);
  const warn = () =>
    console.warn(`No picture "${src}". Pictures are listed in src/ui-kit/elements/image/glyphs.ts.`);
  if (isUnknown) warn();
  else Object.assign(new Image(), { onerror: warn, src: url });
}
