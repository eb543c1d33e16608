/*
 * Checks one set of values against three models: `gone` has no definition, and zero, false and
 * null tell the kinds of empty values apart.
 */
import { getCustomFields } from './custom-values';

describe("a record's custom values", () => {
  const values = { gone: 'x', cribs: 0, paid: false, note: null };
  const definitions = ['Cribs', 'Paid', 'Note'].map((name) => ({
    field_key: name.toLowerCase(),
    field_name: name,
  }));

  it.each([
    ['GuestReservation', ['Cribs=0', 'Paid=false', 'Note=']],
    ['IssueReport', ['gone=x', 'Cribs=0', 'Paid=false', 'Note=']],
    ['RoomObject', ['gone=x', 'Cribs=', 'Paid=', 'Note=']],
  ] as const)('of a %s', (model, shown) => {
    // Joined into text, so an empty value shows up as 'Note='.
    expect(getCustomFields(model, values, definitions).map(({ name, value }) => `${name}=${value}`)).toEqual(
      shown,
    );
  });
});
