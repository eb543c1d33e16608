import type { Workflow } from '../shared/workflow';
import { autoScheduleRow, workflowRow } from './automation-rows';

const elm = { id: 1, address_name: null, address1: '1 Elm Street', color: '#112233' };
const version = (name: string, address_ids?: number[]) => ({
  workflow_version_trigger: { name, input_values: { address_ids } },
  workflow_version_actions: [],
});
const rowOf = (versions: object) => workflowRow({ id: 3, name: 'Mine', ...versions } as Workflow, [elm]);

it.each([
  [{ published_version: version('Old'), draft_version: version('New') }, 'Old', 'automations/workflow/3'],
  [{ draft_version: version('New') }, 'New', 'automations/workflow/3/edit'],
  [{}, undefined, 'automations/workflow/3/edit'],
])("a workflow's row describes the version with which the workflow opens (%#)", (versions, trigger, path) => {
  const row = rowOf(versions);
  expect([row.Trigger.value, row.path]).toEqual([trigger, path]);
});

it.each([
  [undefined, ['All Properties']],
  [[9, 1], ['1 Elm Street']],
  [[9], []],
])('a trigger for the properties %j names %j', (ids, names) => {
  expect(rowOf({ draft_version: version('New', ids) }).Properties).toMatchObject(
    names.map((value) => ({ value })),
  );
});

it.each([
  ['10:30', '10:30am - 4:00pm'],
  [null, ''],
])('auto-schedule from %s on says what it books', (start, times) => {
  const setting = {
    id: 5,
    automatic_booking_enabled: true,
    booking_cancellation_strategy: null,
    booking_start_time_no_earlier_than: start,
    booking_end_time_no_later_than: '16:00',
    book_when_days_left_to_check_in_date_is_within: 60,
    max_days_to_perform_job_after_checkout: 0,
    required_team_service: { key: 'laundry.one_hour', name: 'Laundry' },
  };
  expect(autoScheduleRow(setting, elm).Actions).toMatchObject({
    value: `Book Laundry (${times} no more than 60 days before check in and 0 days after check out)`,
  });
});
