import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TranslatePipe } from './translate-pipe';
import { translate, TranslationService } from './translation-service';

@Component({
  imports: [TranslatePipe],
  template: `{{ 'Save {name}' | translate: { name: 'Ann' | translate } }}`,
})
class Screen {}

it('changes the open screen with the language and falls back to English', async () => {
  const answers: Record<string, () => void> = {};
  vi.stubGlobal('fetch', (address: string) => {
    const texts = {
      'assets/i18n/de.json': { 'Save {name}': '{name} speichern' },
      'assets/i18n/fr.json': { 'Save {name}': 'Enregistrer {name}' },
    }[address];
    return new Promise((resolve) => (answers[address] = () => resolve(Response.json(texts))));
  });
  const service = TestBed.inject(TranslationService);
  const screen = TestBed.createComponent(Screen);
  const pick = (language: string) => {
    localStorage.setItem('language', language);
    return service.notifyLanguageChange();
  };
  const text = async () => {
    await screen.whenStable();
    return (screen.nativeElement as HTMLElement).textContent;
  };

  expect(await text()).toBe('Save Ann');
  const german = pick('de');
  const french = pick('fr');
  answers['assets/i18n/fr.json']?.();
  await french;
  expect(await text()).toBe('Enregistrer Ann');
  answers['assets/i18n/de.json']?.();
  await german;
  expect(await text()).toBe('Enregistrer Ann');
  await pick('it');
  expect(await text()).toBe('Save Ann');
  localStorage.removeItem('language');
});

it("loads the pages' texts with the first page, and then with each language, even if the connection fails at times", async () => {
  const tried = new Set<string>();
  vi.stubGlobal('fetch', async (address: string) => {
    if (!tried.has(address)) throw (tried.add(address), new TypeError('Failed to fetch'));
    return Response.json({ [address]: 'found' });
  });
  const service = TestBed.inject(TranslationService);
  const known = () =>
    ['de', 'de-pages', 'fr', 'fr-pages'].filter((name) => translate(`assets/i18n/${name}.json`) === 'found');

  await service.preview('de');
  expect(known()).toEqual(['de']);
  await Promise.all([service.addPages(), service.addPages()]);
  expect(known()).toEqual(['de', 'de-pages']);
  await service.preview('fr');
  expect(known()).toEqual(['fr', 'fr-pages']);
  await service.preview('en');
});

it.each([
  [{ name: 'Ann', n: 0 }, 'Ann offers 0%'],
  [{ name: '{n} $&', n: 5 }, '{n} $& offers 5%'],
  [{ name: null }, ' offers {n}%'],
  [{ name: 'Ann\u200f', n: 5 }, '\u2068Ann\u200f\u2069 offers 5%'],
])('fills a sentence with %j', (values, text) => {
  expect(translate('{name} offers {n}%', values)).toBe(text);
});
