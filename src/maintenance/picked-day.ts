/** What a date field holds: a day that was picked, or the text that the back end sent. */
export type PickedDay = Date | string | null;

/** A picked day is sent as the moment when it begins on the device, an unchanged day as the back end sent it. */
export function sentDay(day: PickedDay): string | null {
  return day instanceof Date ? day.toISOString() : day || null;
}
