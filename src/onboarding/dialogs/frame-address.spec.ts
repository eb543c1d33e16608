import { frameAddress } from './frame-address';

it.each([
  ['https://videos.example/embed/5?start=1', 'https://videos.example/embed/5?start=1'],
  ['http://videos.example/5', null],
  ['javascript:alert(1)', null],
  ['/storage/local/page.html', null],
  [null, null],
])('shows %s in a frame as %s', (address, shown) => {
  expect(frameAddress(address)).toBe(shown);
});
