import { Pipe, type PipeTransform } from '@angular/core';

// The first match wins: a thunderstorm with rain shows the drop.
const ICONS: readonly [RegExp, string][] = [
  [/rain/i, 'water_drop'],
  [/snow/i, 'ac_unit'],
  [/cloud/i, 'cloud'],
  [/fog|mist/i, 'blur_on'],
  [/storm/i, 'thunderstorm'],
];

/** The icon of a weather condition, the sun for everything unknown. */
@Pipe({ name: 'weatherIcon' })
export class WeatherIconPipe implements PipeTransform {
  transform(condition: string | null | undefined): string {
    return ICONS.find(([pattern]) => pattern.test(condition ?? ''))?.[1] ?? 'wb_sunny';
  }
}
