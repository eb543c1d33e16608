import { decodePcm, encodePcm } from './pcm';

const base64 = (...bytes: number[]) => btoa(String.fromCharCode(...bytes));

it.each([
  [1, [0xff, 0x7f]],
  [1.5, [0xff, 0x7f]],
  [-1, [0x00, 0x80]],
  [-7, [0x00, 0x80]],
  [0.5, [0xff, 0x3f]],
  [-0.00002, [0, 0]],
])('encodes the sample %d', (sample, bytes) => {
  expect(encodePcm(Float32Array.of(sample))).toBe(base64(...bytes));
});

it('decodes whole samples, and leaves a stray byte', () => {
  expect([...decodePcm(base64(0x00, 0x80, 0x00, 0x40, 0x11))]).toEqual([-1, 0.5]);
});
