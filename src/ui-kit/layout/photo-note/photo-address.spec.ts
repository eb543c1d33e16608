import { photoAddress } from './photo-address';

it.each([
  ['https://example.com/sink.jpg', 'https://example.com/sink.jpg?v=1760000000000'],
  ['https://example.com/photo?id=7', 'https://example.com/photo?id=7&v=1760000000000'],
  ['https://example.com/sink.jpg?X-Amz-Date=1&X-Amz-Signature=ab', null],
  ['data:image/png;base64,AAAA', null],
  ['blob:https://example.com/1', null],
])('the photo at %s is loaded anew if its address can be changed', (src, address) => {
  vi.spyOn(Date, 'now').mockReturnValue(1760000000000);
  expect(photoAddress(src)).toBe(address ?? src);
});
