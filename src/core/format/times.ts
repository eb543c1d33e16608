/** Turns "HH:mm" into minutes after midnight. */
export function minutesOf(time: string): number {
  return Number(time.slice(0, 2)) * 60 + Number(time.slice(3, 5));
}

/** Turns minutes after midnight into "HH:mm". The next day goes on with "24:00", later than any time of the day. */
export function timeOf(minutes: number): string {
  return [Math.floor(minutes / 60), minutes % 60].map((part) => String(part).padStart(2, '0')).join(':');
}

/** Turns "08:30" into "8:30am". */
export function timeLabel(time: string): string {
  const hour = Math.floor(minutesOf(time) / 60);
  return `${hour % 12 || 12}:${time.slice(3, 5)}${hour % 24 < 12 ? 'am' : 'pm'}`;
}
