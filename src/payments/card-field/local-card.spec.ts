import { problemsOf } from './local-card';

const year = String(new Date().getFullYear() + 2).slice(2);
const good = { number: '4242 4242 4242 4242', expiry: `04/${year}`, cvc: '123' };

it.each([
  [{}, undefined],
  [{ number: '' }, 'Your card number is incomplete.'],
  [{ number: '4242 4242 4242 4241' }, 'Your card number is invalid.'],
  [{ expiry: '04/2' }, "Your card's expiration date is incomplete."],
  [{ expiry: '13' }, "Your card's expiration date is invalid."],
  [{ expiry: '04/20' }, "Your card's expiration date is invalid."],
  [{ number: '3782 822463 10005' }, "Your card's security code is incomplete."],
  [{ number: '3782 822463 10005', cvc: '1234' }, undefined],
])('finds in %o: %s', (typed, message) => {
  expect(problemsOf({ ...good, ...typed })[0]?.message).toBe(message);
});
