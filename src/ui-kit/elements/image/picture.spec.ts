import { existsSync, globSync, readFileSync } from 'node:fs';
import { TestBed } from '@angular/core/testing';
import { provideHttp } from '~/core/http/http-providers';
import { ThemeService } from '~/core/theme/theme-service';
import { GLYPHS } from './glyphs';
import { picture } from './picture';

it.each([
  ['assets/svg/mail.svg', 'assets/svg/mail-outline.svg', undefined],
  ['assets/svg/star.svg', 'assets/svg/star.svg', 'amber'],
  ['/assets/img/add-button-white.svg', 'assets/svg/add-outline.svg', undefined],
  ['assets/img/yellow-alert.svg', 'assets/svg/alert-circle-outline.svg', 'amber'],
  ['assets/svg/camera-outline-vesk-green.svg', 'assets/svg/camera-outline.svg', 'accent'],
  ['assets/img/icons/rooms/bedroom_3.svg', 'assets/svg/bed-outline.svg', undefined],
  ['assets/img/plans/deep_cleaning.svg', 'assets/svg/sparkles-outline.svg', undefined],
])('%s shows %s', (src, url, tone) => {
  expect(picture(src)).toMatchObject({ url, tone, isGlyph: true });
});

it('shows the drawings of the application in their own colours, in its look', () => {
  TestBed.configureTestingModule({ providers: [provideHttp()] });
  const theme = TestBed.inject(ThemeService);
  theme.setTheme('light');
  const logo = picture('assets/img/vesk-logo-h.png');
  expect(logo).toMatchObject({ url: 'assets/img/vesk-logo.svg#light', isGlyph: false });
  theme.setTheme('dark');
  expect(picture('assets/img/vesk-logo-h.png').url).toBe('assets/img/vesk-logo.svg#dark');
});

it('leaves photos and outside pictures as they are', () => {
  for (const src of [
    'https://files.example.com/assets/img/house.svg',
    'data:image/png;base64,AAAA',
    'a.jpg',
  ]) {
    expect(picture(src)).toEqual({ url: src, isGlyph: false });
  }
});

it('has a drawing for every name in the table and in the application', () => {
  const names = globSync('src/**/*.{ts,html}', { exclude: ['**/*.spec.ts'] }).flatMap(
    (file) => readFileSync(file, 'utf8').match(/assets\/(svg|img|icon)\/[\w./-]+\.(svg|png)/g) ?? [],
  );
  const listed = Object.keys(GLYPHS).map((name) => `assets/img/${name}.svg`);
  const missing = [...listed, ...names].filter((name) => {
    const { url } = picture(name);
    const isStandIn = url === 'assets/svg/image-outline.svg' && !/\/image(-outline)?\.svg$/.test(name);
    const file = url
      .replace('assets/svg', 'node_modules/ionicons/dist/svg')
      .replace('assets/img', 'public/assets/img')
      .replace(/#.*/, '');
    return isStandIn || !existsSync(file);
  });
  expect(missing).toEqual([]);
});
