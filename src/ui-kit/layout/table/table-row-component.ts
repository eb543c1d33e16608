import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  Component,
  ElementRef,
  inject,
  Injector,
  input,
  output,
  ViewEncapsulation,
} from '@angular/core';
import { MatTooltip } from '@angular/material/tooltip';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { WindowService } from '~/core/window/window-service';
import { ImageComponent } from '../../elements/image/image-component';
import { guardPress } from '../../press-guard';
import { InitialsIconComponent } from '../initials-icon/initials-icon-component';
import { TagComponent } from '../tag/tag-component';
import { ToggleComponent } from '../toggle/toggle-component';
import type { TableCell, TableItem, TableRow } from './table-cell';
import { cellOf, plainText } from './table-cell';
import type { TableColumn } from './table-columns';
import { TableEditing } from './table-editing';
import { TableExpansion } from './table-expansion';

const LONGEST_TEXT = 50;

/** A row of the data table, with the content of its cells. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- a table holds nothing but rows
  selector: 'tr[veskTableRow]',
  imports: [
    ImageComponent,
    InitialsIconComponent,
    MatTooltip,
    NgTemplateOutlet,
    TagComponent,
    ToggleComponent,
    TranslatePipe,
  ],
  templateUrl: './table-row-component.html',
  encapsulation: ViewEncapsulation.None,
})
export class TableRowComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly expansion = inject(TableExpansion);
  protected readonly window = inject(WindowService);
  protected readonly editing = new TableEditing(() => this.row());
  /** How many lines of a longer list are shown until it is opened. */
  protected readonly shownItemCount = 3;

  readonly row = input.required<TableRow>({ alias: 'veskTableRow' });
  readonly key = input.required<string | number>();
  readonly index = input.required<number>();
  readonly columns = input.required<TableColumn[]>();
  readonly isSelected = input.required<boolean>();
  readonly showArrowIcon = input.required<boolean>();

  readonly press = output<string>();
  readonly tick = output<void>();
  readonly flip = output<{ checked: boolean; column: string }>();

  private readonly act = guardPress((cell: TableCell) => cell.action?.());

  constructor() {
    // Names a focused row by its content, for screen readers.
    this.host.ariaLabelledByElements = [this.host];
  }

  protected cell(column: TableColumn): TableCell | null {
    const cell = cellOf(this.row(), column.key);
    return Array.isArray(cell) ? null : (cell ?? null);
  }

  protected items(column: TableColumn): TableItem[] | null {
    const cell = cellOf(this.row(), column.key);
    return Array.isArray(cell) ? cell : null;
  }

  protected textOf(item: TableItem) {
    const whole = plainText(item);
    const isCut = !!item.truncate && whole.length > LONGEST_TEXT;
    const shown = isCut ? `${whole.slice(0, LONGEST_TEXT)}...` : whole;
    return { whole, shown, isCut };
  }

  protected pressContent(event: Event, cell: TableCell, column: TableColumn): void {
    event.stopPropagation();
    if (cell.editable && !column.isFirst) {
      this.editing.start(column.key);
      this.focusLater('.table-editor');
    } else {
      this.act(cell);
    }
  }

  protected toggle(cell: TableCell, column: TableColumn, checked: boolean): void {
    cell.toggledOn = checked;
    cell.action?.();
    this.flip.emit({ checked, column: column.key });
  }

  /**
   * Ends the editing by key: the focus returns to the cell. A press elsewhere also saves, but takes the focus with it.
   */
  protected finishEditing(event: Event, text: string | null): void {
    event.stopPropagation();
    if (text === null) this.editing.cancel();
    else this.editing.save(text);
    const cell = (event.target as Element).closest('td');
    this.focusLater(`td:nth-child(${Array.from(this.host.children).indexOf(cell as Element) + 1}) .action`);
  }

  /** Lets only digits and points into the editor, typed or pasted. */
  protected filterInput(event: Event): void {
    const { data } = event as InputEvent;
    if (data && !/^[\d.]+$/.test(data.trim())) event.preventDefault();
  }

  protected shownItems(column: TableColumn, items: TableItem[]): TableItem[] {
    return this.isExpanded(column) ? items : items.slice(0, this.shownItemCount);
  }

  protected isExpanded(column: TableColumn): boolean {
    return this.expansion.isExpanded(this.key(), column.key);
  }

  protected toggleItems(event: Event, column: TableColumn): void {
    event.stopPropagation();
    this.expansion.toggle(this.key(), column.key);
  }

  private focusLater(selector: string): void {
    afterNextRender(() => this.host.querySelector<HTMLElement>(selector)?.focus(), {
      injector: this.injector,
    });
  }
}
