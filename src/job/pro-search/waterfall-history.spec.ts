import { getFilteredWaterfallHistory } from './waterfall-history';

const step = (text: string, type: string, homekeeper_id?: number) => ({
  text,
  data: { type, homekeeper_id, happened: true },
});

it('names each step by its pro, and notes a decline on the step that asked them', () => {
  const shown = getFilteredWaterfallHistory([
    step('All pros on your priority list have declined.', 'info'),
    step('Ann Lee contacted', 'contacted', 1),
    step('Ann Lee declined: too far', 'declined', 1),
    step('Bo Day declined', 'declined', 2),
    step('Contacting new pros', 'contacted'),
  ]);
  expect(shown.map(({ text, data }) => [text, data.type, data.declined_reason])).toEqual([
    ['Ann Lee', 'declined', 'Ann Lee declined: too far'],
    ['Bo Day', 'declined', 'Bo Day declined'],
    ['New Pros', 'contacted', undefined],
  ]);
});

it('does not take an earlier decline for the answer of a pro who is asked once more', () => {
  const at = (hour: number, text: string, type: string) => ({
    text,
    data: { type, homekeeper_id: 1, show_at: `2030-03-05T${hour}:00:00Z` },
  });
  const shown = getFilteredWaterfallHistory([
    at(10, 'Ann Lee declined', 'declined'),
    at(12, 'Ann Lee contacted', 'contacted'),
  ]);
  expect(shown.map(({ data }) => data.type)).toEqual(['declined', 'contacted']);
});

it.each([
  [null, undefined],
  [0.004, 'contacting'],
  [0.25, 'contacting in 15 minutes'],
  [1.5, 'contacting in 1 hour 30 minutes'],
  [1.999, 'contacting in 2 hours'],
  [30, expect.stringMatching(/^contacting on \w{3} \w{3} \d+ \d+:\d\d[ap]m$/)],
])('a contact in %s hours reads %s', (hours_until_next_contact, text) => {
  const [shown] = getFilteredWaterfallHistory([{ text: 'Ann Lee', data: { hours_until_next_contact } }]);
  expect(shown?.descriptionText).toEqual(text);
});
