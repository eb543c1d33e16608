import { camelKeysToSnakeKeys } from './snake-case';

it('converts the keys of nested records and leaves values alone', () => {
  const list = [{ innerKey: 1 }];
  expect(
    camelKeysToSnakeKeys({
      firstName: 'Ann',
      address2Line: 'B',
      line2: 'C',
      nested: { lastName: 'Lee' },
      list,
      none: null,
    }),
  ).toEqual({
    first_name: 'Ann',
    address_2_line: 'B',
    line2: 'C',
    nested: { last_name: 'Lee' },
    list,
    none: null,
  });
});
