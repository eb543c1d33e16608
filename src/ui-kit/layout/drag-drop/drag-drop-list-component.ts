import { LiveAnnouncer } from '@angular/cdk/a11y';
import type { CdkDragDrop } from '@angular/cdk/drag-drop';
import { CdkDrag, CdkDropList, moveItemInArray, transferArrayItem } from '@angular/cdk/drag-drop';
import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  afterRenderEffect,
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
  ViewEncapsulation,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { AlertComponent } from '../../elements/alert/alert-component';
import { TextComponent } from '../../elements/text/text-component';
import { DragDropItemDirective } from './drag-drop-item-directive';

/** How many items are made at a time: a thousand at once would keep the person waiting. */
const PORTION = 50;

/** Those that exist now: a step beyond the end of a list leads into the connected one next to it. */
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
  private readonly injector = inject(Injector);

  /** The page's own array: a move changes the order in it. */
  readonly dataList = input<T[]>([]);
  readonly dragDropId = input.required<string>();
  /** The lists into which the items of this one may go as well. */
  readonly connectedDragDropsIds = input<string[]>([]);
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly emptyListMessage = input('');
  readonly emptyDisabledListMessage = input('');
  /** A selector of the element around the list that a dragged item does not leave. */
  readonly boundary = input('');

  /** The array that received the item, after the change. */
  readonly listDropped = output<T[]>();

  protected readonly items = contentChildren(DragDropItemDirective);
  private readonly count = signal(PORTION);
  protected readonly drawn = computed(() => this.items().slice(0, this.count()));
  // A finger that moves at once scrolls the page.
  protected readonly startDelay = { touch: 200, mouse: 0 };
  protected readonly isEnabled = () => !this.disabled();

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

  protected drop(event: CdkDragDrop<T[], T[]>): void {
    this.place(event.previousIndex, event.container.data, event.currentIndex);
  }

  /** One step by keyboard. Beyond the end of the list it leads into the connected list there. */
  protected move(index: number, step: 1 | -1, event: Event): void {
    event.preventDefault();
    const isInside = index + step in this.dataList();
    const list = isInside ? this : this.connectedList(step);
    if (!list) return;
    const end = step > 0 ? 0 : list.dataList().length;
    const target = isInside ? index + step : end;
    this.place(index, list.dataList(), target);
    afterNextRender(() => list.showMoved(target, step), { injector: this.injector });
  }

  private place(index: number, list: T[], target: number): void {
    if (list === this.dataList()) moveItemInArray(list, index, target);
    else transferArrayItem(this.dataList(), list, index, target);
    this.listDropped.emit(list);
  }

  private connectedList(step: 1 | -1): DragDropListComponent<T> | undefined {
    const side = step > 0 ? Node.DOCUMENT_POSITION_FOLLOWING : Node.DOCUMENT_POSITION_PRECEDING;
    const candidates = ([...lists] as DragDropListComponent<T>[])
      .filter((list) => this.connectedDragDropsIds().includes(list.dragDropId()) && !list.disabled())
      .filter(({ element }) => element.isConnected && this.element.compareDocumentPosition(element) & side);
    // The nearest one: no other stands between.
    return candidates.find((list) =>
      candidates.every(
        (other) => other === list || list.element.compareDocumentPosition(other.element) & side,
      ),
    );
  }

  /** The buttons moved with their item and lost the focus on the way. */
  private showMoved(index: number, step: 1 | -1): void {
    const item = this.element.querySelectorAll(':scope > ul > li')[index];
    item?.querySelector<HTMLElement>(`.move-buttons > :${step > 0 ? 'last' : 'first'}-child`)?.focus();
    void this.announcer.announce(`${translate('Moved to position')} ${index + 1}`);
  }
}
