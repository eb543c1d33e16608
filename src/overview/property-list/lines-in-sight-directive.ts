import { Directive, input } from '@angular/core';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import type { MapProperty } from '../overview-map/map-property';

/** Tells a long list which of its properties to draw, and keeps room for the others. */
@Directive({
  selector: '[appLinesInSight]',
  exportAs: 'linesInSight',
  host: { '[style.padding-top.px]': 'rows.roomAbove()', '[style.padding-bottom.px]': 'rows.roomBelow()' },
})
export class LinesInSightDirective {
  readonly properties = input<readonly MapProperty[]>([], { alias: 'appLinesInSight' });
  readonly rows = rowsInSight(this.properties, { wide: 52, narrow: 56 });
}
