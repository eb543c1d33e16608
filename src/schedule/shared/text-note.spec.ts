import type { JobNote } from '~/models/job-note';
import type { ScheduleWrites } from './schedule-writes';
import { saveTextNote } from './text-note';

it.each([
  ['stands below what others have written meanwhile', '', 'Dog', 'Towels', ['Dog\nTowels']],
  ['is not added twice when an answer was lost', '', 'Dog\nTowels', 'Towels', []],
  ['may lose its first line', 'Dog\nTowels', 'Dog\nTowels', 'Towels', ['Towels']],
])('a note %s', async (_, before, stored, entered, saved) => {
  const updateJobNote = vi.fn<ScheduleWrites['updateJobNote']>();
  const note = { id: 3, type: 'text', text: stored } as JobNote;
  await saveTextNote({ updateJobNote } as Partial<ScheduleWrites> as ScheduleWrites, 7, note, {
    before,
    entered,
  });
  expect(updateJobNote.mock.calls.map(([, { text }]) => text)).toEqual(saved);
});
