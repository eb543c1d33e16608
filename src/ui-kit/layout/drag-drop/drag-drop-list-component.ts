import { LiveAnnouncer } from '@angular/cdk/a11y';
import type { CdkDragDrop, CdkDragEnter } from '@angular/cdk/drag-drop';
import { CdkDrag, CdkDropList, moveItemInArray, transferArrayItem } from '@angular/cdk/drag-drop';
import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  afterRenderEffect,
  ApplicationRef,
  booleanAttribute,
  Component,
  computed,
  contentChildren,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  input,
  output,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { AlertComponent } from '../../elements/alert/alert-component';
import { TextComponent } from '../../elements/text/text-component';
import { DragDropItemDirective } from './drag-drop-item-directive';
import type { ItemMove, ListColumn } from './list-moves';

/** How many items are made at a time: a thousand at once would keep the person waiting. */
const PORTION = 50;

/** All lists that exist now: beyond the end of a list, an item moves into the connected list next to it. */
const lists = new Set<DragDropListComponent<unknown>>();

/**
 * A list that people put in order, by dragging or by the buttons that each item shows on keyboard focus. The page
 * draws the items, one template for each element of `dataList`, and saves the new order on `listDropped`:
 *
 *     <vesk-drag-drop dragDropId="rooms" [dataList]="rooms" (listDropped)="saveOrder($event)">
 *       @for (room of rooms; track room.id) {
 *         <ng-template veskDragDropItem>…</ng-template>
 *       }
 *     </vesk-drag-drop>
 *
 * As a `column` of a board, the list scrolls by itself and holds only the items in sight. These come and go during a
 * drag, so they do not make way: a line shows where the dragged item will land. Meanwhile the page keeps the dragged
 * item in the list (`dragged`).
 */
@Component({
  selector: 'vesk-drag-drop',
  imports: [AlertComponent, CdkDrag, CdkDropList, NgTemplateOutlet, TextComponent, TranslatePipe],
  templateUrl: './drag-drop-list-component.html',
  styleUrl: './drag-drop-list-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DragDropListComponent<T> {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly announcer = inject(LiveAnnouncer);
  private readonly application = inject(ApplicationRef);
  private readonly injector = inject(Injector);

  /** The page's own array: a move changes the order in it. */
  readonly dataList = input<T[]>([]);
  readonly dragDropId = input.required<string>();
  /** The ids of other lists into which the items may go. */
  readonly connectedDragDropsIds = input<string[]>([]);
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly emptyListMessage = input('');
  readonly emptyDisabledListMessage = input('');
  /** A selector of an element around the list. A dragged item stays inside this element. */
  readonly boundary = input('');
  /** Makes the list one of several columns side by side. The left and right arrows move an item between them. */
  readonly column = input<ListColumn>();

  /** The array that received the item, after the change. */
  readonly listDropped = output<T[]>();
  /** Reported by the list that the item came from. */
  readonly itemMoved = output<ItemMove<T>>();
  /** The item that a pointer has taken up; undefined once it is put down. */
  readonly dragged = output<T | undefined>();

  private readonly list = viewChild.required<ElementRef<HTMLElement>>('list');
  /** In a column, the element that scrolls. */
  readonly scrollArea = computed(() => this.list().nativeElement);

  protected readonly items = contentChildren(DragDropItemDirective);
  private readonly count = signal(PORTION);
  protected readonly drawn = computed(() => this.items().slice(0, this.count()));
  // A finger that moves before the delay scrolls the page.
  protected readonly startDelay = { touch: 200, mouse: 0 };
  protected readonly isEnabled = () => !this.disabled();

  /** The column over which an item of this column is being dragged. */
  private target?: DragDropListComponent<T>;
  /** How far down the window the pointer is, while it drags an item over this column. */
  private pointerY?: number;
  /** Where the dragged item will land. The drop comes too late to find out: the item has pushed others away by then. */
  private aimedIndex?: number;
  protected readonly lineTop = signal<number | undefined>(undefined);

  constructor() {
    const list = this as unknown as DragDropListComponent<unknown>;
    lists.add(list);
    inject(DestroyRef).onDestroy(() => lists.delete(list));
    afterRenderEffect((onCleanup) => {
      if (this.drawn().length === this.items().length) return;
      const timer = setTimeout(() => this.count.update((count) => count + PORTION));
      onCleanup(() => clearTimeout(timer));
    });
  }

  protected takeUp(item: T | undefined): void {
    if (this.column()) this.target = this;
    this.dragged.emit(item);
  }

  protected enter({ container }: CdkDragEnter<T[], unknown>): void {
    this.target?.aim(undefined);
    if (this.column()) this.target = this.listOf(container.id);
  }

  /** Aims once more: the column may have scrolled and drawn other items since the pointer last moved. */
  protected release(): void {
    this.target?.scrolled();
  }

  protected follow(pointerY: number): void {
    this.target?.aim(pointerY);
  }

  protected scrolled(): void {
    this.aim(this.pointerY);
  }

  protected drop({ container, currentIndex }: CdkDragDrop<T[], T[], unknown>, index: number): void {
    const list = this.listOf(container.id);
    const target = list.column() ? (list.aimedIndex ?? index) : currentIndex;
    list.aim(undefined);
    this.place(index, list, target, 'pointer');
    this.dragged.emit(undefined);
  }

  /** Moves an item one step by keyboard, beyond the end into the connected list. In a column, it stops at the end. */
  protected move(index: number, step: 1 | -1, event: Event): void {
    event.preventDefault();
    const button = step > 0 ? '.down' : '.up';
    if (index + step in this.dataList()) return this.step(index, this, index + step, button);
    const list = this.column() ? undefined : this.connectedList(step);
    if (list) this.step(index, list, step > 0 ? 0 : list.dataList().length, button);
  }

  /** Moves an item into the next column, at the same height. */
  protected moveAside(index: number, step: 1 | -1, event: Event): void {
    const list = this.column() && this.connectedList(step);
    const item = this.standingItems()[index];
    if (!list || !item) return;
    event.preventDefault();
    this.step(index, list, list.indexAt(item.getBoundingClientRect().top), step > 0 ? '.right' : '.left');
  }

  private step(index: number, list: DragDropListComponent<T>, target: number, button: string): void {
    const item = this.dataList()[index] as T;
    this.place(index, list, target, 'keyboard');
    afterNextRender(() => list.showMoved(list.column() ? list.dataList().indexOf(item) : target, button), {
      injector: this.injector,
    });
    // Draws the item in its new place now: the next key may come before the next frame.
    this.application.tick();
  }

  private place(
    previousIndex: number,
    to: DragDropListComponent<T>,
    index: number,
    by: ItemMove<T>['by'],
  ): void {
    const list = to.dataList();
    if (to === this) moveItemInArray(list, previousIndex, index);
    else transferArrayItem(this.dataList(), list, previousIndex, index);
    this.listDropped.emit(list);
    this.itemMoved.emit({
      item: list[index] as T,
      from: this.dragDropId(),
      to: to.dragDropId(),
      steps: to === this ? index - previousIndex : undefined,
      above: list[index - 1],
      below: list[index + 1],
      by,
    });
  }

  /** The drawn items, without the dragged one. */
  private standingItems(): HTMLElement[] {
    const items = ':scope > .cdk-drag:not(.cdk-drag-placeholder, .cdk-drag-preview)';
    return [...this.scrollArea().querySelectorAll<HTMLElement>(items)];
  }

  /** How many items stand above this height of the window. */
  private indexAt(y: number): number {
    return this.standingItems().filter((item) => {
      const { top, height } = item.getBoundingClientRect();
      return top + height / 2 < y;
    }).length;
  }

  private aim(pointerY: number | undefined): void {
    this.pointerY = pointerY;
    this.aimedIndex = pointerY === undefined ? undefined : this.indexAt(pointerY);
    if (this.aimedIndex === undefined) return this.lineTop.set(undefined);
    const above = this.standingItems()[this.aimedIndex - 1];
    this.lineTop.set(above ? above.offsetTop + above.offsetHeight : 0);
  }

  private listOf(id: string): DragDropListComponent<T> {
    const all = [...lists] as DragDropListComponent<T>[];
    return all.find((list) => list.element.isConnected && list.dragDropId() === id) ?? this;
  }

  private connectedList(step: 1 | -1): DragDropListComponent<T> | undefined {
    const side = step > 0 ? Node.DOCUMENT_POSITION_FOLLOWING : Node.DOCUMENT_POSITION_PRECEDING;
    const candidates = ([...lists] as DragDropListComponent<T>[])
      .filter((list) => this.connectedDragDropsIds().includes(list.dragDropId()) && !list.disabled())
      .filter(({ element }) => element.isConnected && this.element.compareDocumentPosition(element) & side);
    // The nearest list: no other one stands between.
    return candidates.find((list) =>
      candidates.every(
        (other) => other === list || list.element.compareDocumentPosition(other.element) & side,
      ),
    );
  }

  /** Gives the focus back to the button, which has lost it while moving with its item. */
  private showMoved(index: number, button: string): void {
    const item = this.standingItems()[index];
    item?.querySelector<HTMLElement>(`:scope > .move-buttons > ${button}`)?.focus();
    // Scrolls to the item: a button that has kept the focus does not.
    if (this.column()) item?.scrollIntoView({ block: 'nearest' });
    const { name, firstIndex = 0 } = this.column() ?? {};
    const position = `${translate('Moved to position')} ${firstIndex + index + 1}`;
    void this.announcer.announce(name ? `${translate(name)}: ${position}` : position);
  }
}
