import { safeAddress } from './safe-address';

it.each([
  ['https://example.com/a?b=1', 'https://example.com/a?b=1'],
  ['mailto:ann@example.com', 'mailto:ann@example.com'],
  ['tel:+15550100', 'tel:+15550100'],
  ['/overview', `${location.origin}/overview`],
  ['javascript:alert(1)', null],
  [' \tJava\nScript:alert(1)', null],
  ['data:text/html,<script>alert(1)</script>', null],
  ['https://', null],
])('lets %s through as %s', (address, opened) => {
  expect(safeAddress(address)).toBe(opened);
});
