import { environment } from '~/core/environment/environment';
import { listFilter } from './items/list-filter';
import { attachmentAddress } from './ticket/ticket-files';

it.each([
  ['https://files.example/a b.pdf?sig=1', 'https://files.example/a b.pdf?sig=1'],
  ['http://localhost/a.png', 'http://localhost/a.png'],
  ['folder/a#1?.png', 'BUCKET/folder/a%231%3F.png'],
  ['javascript:go()//https://x', 'BUCKET/javascript%3Ago()//https%3A//x'],
  ['../../secret.pdf', 'BUCKET/secret.pdf'],
])('opens the attachment %s at %s', (file, address) => {
  expect(attachmentAddress(file)).toBe(address.replace('BUCKET/', environment.aws_s3_bucket_url));
});

it('includes the whole first and last day of a period', () => {
  const period = { customStringSelect: 'custom', start: '2026-03-01', end: '2026-03-04' };
  expect(listFilter(null, { period })).toMatchObject({
    created_after: expect.stringContaining('2026-03-01T00:00:00.000'),
    created_before: expect.stringContaining('2026-03-04T23:59:59.999'),
  });
});
