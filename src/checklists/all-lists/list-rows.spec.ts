import type { ToDoList } from '~/models/to-do-list';
import { buildRow } from './list-rows';

const names = {
  properties: new Map([[7, '12 OAK ST']]),
  services: new Map([['plumbing.drain_cleaning', 'drain cleaning']]),
};
const rowOf = (list: object) => buildRow({ id: 1, title: 'Mine', ...list } as ToDoList, names);

describe('the row of a checklist', () => {
  it.each<[string[], string]>([
    [[], ''],
    [['account', 'address.7'], 'Account, 12 Oak St'],
    [['address.7.plumbing.drain_cleaning'], '12 Oak St (Drain Cleaning)'],
    [['address.8', 'plumbing.drain_cleaning', 'address.7.gone.away', 'gone.away'], 'Drain Cleaning'],
    [
      ['account (regular cleaning)', 'address.7 (regular cleaning)'],
      'Account (Regular Cleaning), 12 Oak St (Regular Cleaning)',
    ],
  ])('names the defaults %j', (keys, text) => {
    const default_list_settings = keys.map((text) => {
      const [key, service_name] = text.split(/ \(|\)/);
      return { key: `default_list.${key}`, service_name };
    });
    expect(rowOf({ default_list_settings })['Default for'].value).toBe(text);
  });

  it.each<[string | null, string, string, string | undefined]>([
    ['photo', 'B&A', 'Before & After Photos', 'assets/svg/camera-outline.svg'],
    ['after_video_only', 'After', 'After Videos', 'assets/svg/videocam-outline.svg'],
    ['inactive', 'None', 'No Inspection', undefined],
    ['active', 'OFF', 'OFF', undefined],
    [null, 'OFF', 'OFF', undefined],
  ])('names the inspection %s', (before_after_photos_state, value, truncate, icon) =>
    expect(rowOf({ before_after_photos_state })['Remote Inspection']).toEqual({ value, truncate, icon }),
  );
});
