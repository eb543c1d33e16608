import { TranslationService } from '~/core/translation/translation-service';
import { choiceText } from '~/ui-kit/elements/select/choice-text';
import { buildAddressName, parseAddressList } from './property-names';

it.each([
  { address2: 'Apt 4B', name: 'Apt 4B 12 Long Street' },
  { address2: '4B', name: 'Unit 4B 12 Long Street' },
  { address2: '', name: '12 Long Street' },
  { address2: 'Suite 1200, East Tower', name: 'Suite 1200, East Tower 12 Lo' },
  { address2: '4B', address_name: 'The yellow house at the end of the road', name: undefined },
])('names a property with unit "$address2" and name "$address_name"', ({ address2, address_name, name }) => {
  const property = { address1: '12 Long Street', address2, address_name: address_name ?? null };
  expect(buildAddressName(property)).toBe(name ?? address_name);
});

it('does not translate the name of a property, even if the application has the same text', async () => {
  const german = { Office: 'Büro', 'Add Property': 'Objekt hinzufügen' };
  const fetched = vi.spyOn(globalThis, 'fetch').mockResolvedValue(Response.json(german));
  const translations = new TranslationService();
  await translations.preview('de');
  const items = parseAddressList(
    [{ id: 1, address_name: 'Office', address1: '2 Elm Street', address2: '' }],
    true,
  );
  const text = choiceText(items, [1, 0]);
  fetched.mockRestore();
  await translations.preview('en');
  expect(text).toBe('Office, Objekt hinzufügen');
});
