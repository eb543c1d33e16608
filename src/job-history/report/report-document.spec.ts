import { LOCATION_UNAVAILABLE } from '~/checklists/shared/media-metadata';
import type { PastJobReportData, ReportMedia } from './past-job-report-data';
import { buildPrintableContent } from './report-document';

const job = { homekeepers: [{ name: 'Ann Lee Smith', phone: '+15551234567' }] };
const privateJob = { job: { ...job, is_private: true }, pro: { homekeeper: { first_name: 'Ann' } } };
const photo: ReportMedia = { media_url: '/storage/a', media_format: 'photo', category: 'before_job' };

function render(data: PastJobReportData, canPrint = true): HTMLElement {
  const content = buildPrintableContent(data, { base: 'https://app.example/', fonts: '', canPrint });
  return new DOMParser().parseFromString(content, 'text/html').body;
}

it.each<[string, PastJobReportData, string[], string[]]>([
  ['a job without a pro', {}, ['This job was cancelled.'], ['Pro:', 'Job Duration', 'Breakdown', 'Map:']],
  [
    'a pro without durations',
    { job },
    ['Ann S.', '(555) 123-4567', 'Job Duration: N/A'],
    ['Billing Breakdown'],
  ],
  ['a private job without a bill', privateJob, [], ['Balance', 'Breakdown']],
  [
    'an open bill and a paid one',
    {
      ...privateJob,
      bills: [
        { amount: 15000, amount_due: 12000, full_paid: false },
        { amount: 2500, amount_due: 0, full_paid: true },
      ],
    },
    ['Balance: (-$120)', 'Ann sent you a $120 bill for this job', 'You paid a $25 bill'],
    [],
  ],
  [
    'cost and tip',
    {
      job,
      billingInfo: { amountUsedSum: 9000, full_paid: true },
      tips: [{ amount: 1500, proName: 'Ann Lee' }, { amount: 500 }],
      totalTipsValue: 2000,
    },
    ['$90 Cost (paid in full)', '+ $15 Tip for Ann L.', '+ $5 Tip', '$110 Total'],
    ['Tip for +', 'Tip for $'],
  ],
  ['only videos of before', { beforePhotos: [{ ...photo, media_format: 'video' }] }, [], ['Before Photos:']],
  [
    'a photo without a place',
    {
      address: { address1: '1 Elm St', address2: '4', city: 'Austin', zip: '78701' },
      beforePhotos: [
        { ...photo, metadata: { location: LOCATION_UNAVAILABLE, displayDate: '2099-03-03T15:05-06:00' } },
      ],
    },
    ['Location: 1 Elm St 4 Austin 78701', 'Timestamp: Tue Mar 3 3:05'],
    [],
  ],
  [
    'to-dos',
    {
      rooms: [
        {
          name: 'Hall',
          todos: [
            { title: 'Dust', options: [{ name: 'Count', notes: 'Keys', value: '2', customer_value: '3' }] },
            { title: 'Take Before Photo', options: [{ name: 'Take Photos', value_type: 'photos' }] },
            {
              title: 'Bed',
              options: [
                { name: 'Take Photo', value_type: 'photo', value: '/a', jsonValues: [{ value: '/a' }] },
              ],
            },
          ],
        },
      ],
    },
    ['Dust (Not marked)', 'Count: KeysInput: 3', 'Take PhotosNo photo taken by pro'],
    ['Take Before Photo', '/a'],
  ],
  ['a map that could not be copied', { map: { image: null } }, ['Map preview unavailable.'], []],
])('tells of %s', (_case, data, told, untold) => {
  const text = render(data).textContent;
  for (const part of told) expect(text).toContain(part);
  for (const part of untold) expect(text).not.toContain(part);
});

it('lets no value add markup', () => {
  const evil = '"><script>alert(1)</script><img onerror=alert(1)>';
  const options = [
    { name: evil, notes: evil, value: evil },
    { name: evil, value_type: 'photo', jsonValues: [{ value: evil }] },
  ];
  const body = render({
    job: { homekeepers: [{ name: evil, phone: evil }], booking: { bookable_service: { name: evil } } },
    address: { address1: evil },
    activities: [{ updates: [{ type: 'cleaning_update', data: { text: evil } }] }],
    messages: [{ content: { text: evil, files: [evil] } }],
    afterPhotos: [{ ...photo, media_url: evil, metadata: { location: evil, displayDate: null } }],
    rooms: [{ name: evil, icon: evil, todos: [{ title: evil, options }] }],
  });
  expect(body.querySelectorAll('script, [onerror]')).toHaveLength(0);
  expect(body.textContent).toContain(evil);
});

it('puts no video into an image, and offers no printing in the phone app', () => {
  const options = [{ name: 'Take Video', value_type: 'video', jsonValues: [{ value: '/storage/v.mp4' }] }];
  const body = render({ rooms: [{ name: 'Hall', todos: [{ title: 'Film', options }] }] }, false);
  expect(body.innerHTML).not.toMatch(/v\.mp4|Export to PDF/);
});
