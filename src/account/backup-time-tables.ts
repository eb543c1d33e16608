import type { SelectItem } from '~/models/select-item';

// Days and hours that can be chosen as backup times. Each call returns a new copy.

const hours = (labels: Record<string, string>) =>
  Object.entries(labels).map(([value, time]) => ({ time, value }));

/** Weekdays from Sunday on. `value` is the back end's `week_day`. */
export const backupTimeStatic = () =>
  ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'].map((name, sort) => ({
    name,
    short_name: name.slice(0, 3),
    value: (sort + 6) % 7,
    sort,
  }));

export const backupStartHourStatic = () =>
  hours({
    '08:00': '08:00am',
    '11:00': '11:00am',
    '14:00': '02:00pm',
    '17:00': '05:00pm',
    '20:00': '8:00pm',
  });

export const backupEndHourStatic = () =>
  hours({ '11:00': '11:00am', '14:00': '2:00pm', '17:00': '5:00pm', '20:00': '8:00pm', '23:00': '11:00pm' });

/** A start every 90 minutes. */
export const backupStartHoursStatic = () =>
  [
    ...backupStartHourStatic(),
    ...hours({
      '09:30': '09:30am',
      '12:30': '12:30pm',
      '15:30': '03:30pm',
      '18:30': '06:30pm',
      '21:30': '9:30pm',
    }),
  ].sort((a, b) => a.value.localeCompare(b.value));

export const backupTimesSelectOpts = (): SelectItem<string>[] =>
  [...backupStartHourStatic(), ...backupEndHourStatic().slice(-1)].map(({ time, value }) => ({
    viewValue: time,
    value,
  }));

/** Windows of three hours, one after the other. */
export const getWorkTime = () =>
  backupEndHourStatic().map((end, indexItem, ends) => {
    const begin = ends[indexItem - 1] ?? { time: '8:00am', value: '08:00' };
    return {
      begin: begin.time,
      beginFormated: begin.value,
      end: end.time,
      endFormated: end.value,
      indexItem,
    };
  });
