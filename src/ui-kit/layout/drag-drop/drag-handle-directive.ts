import { CDK_DRAG_PARENT, CdkDragHandle } from '@angular/cdk/drag-drop';
import { Directive, inject } from '@angular/core';

/**
 * The handle by which an item of a `vesk-drag-drop` is dragged. An item without a handle can be dragged by any part. A
 * press that drags nothing shows the buttons that move the item.
 */
@Directive({
  selector: '[veskDragHandle]',
  hostDirectives: [CdkDragHandle],
  host: { class: 'vesk-drag-handle', '(click)': 'showButtons($event)' },
})
export class DragHandleDirective {
  private readonly drag = inject(CDK_DRAG_PARENT, { optional: true });

  constructor() {
    // A finger on the handle drags at once, and never scrolls.
    if (this.drag) this.drag.dragStartDelay = 0;
  }

  protected showButtons(event: Event): void {
    // Keeps the press from the card or row around the handle.
    event.stopPropagation();
    this.drag?.element.nativeElement.querySelector<HTMLElement>('.move-buttons button')?.focus();
  }
}
