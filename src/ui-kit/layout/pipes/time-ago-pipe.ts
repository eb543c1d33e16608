import { Pipe, type PipeTransform } from '@angular/core';

const MINUTE = 60;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** "5 minutes ago", "2 hours ago", "3 days ago". */
@Pipe({ name: 'timeAgo' })
export class TimeAgoPipe implements PipeTransform {
  transform(value: string | null | undefined): string {
    const seconds = (Date.now() - new Date(value ?? '').getTime()) / 1000;
    if (Number.isNaN(seconds)) return '';
    if (seconds < HOUR) return `${Math.floor(seconds / MINUTE)} minutes ago`;
    if (seconds < DAY) return `${Math.floor(seconds / HOUR)} hours ago`;
    return `${Math.floor(seconds / DAY)} days ago`;
  }
}
