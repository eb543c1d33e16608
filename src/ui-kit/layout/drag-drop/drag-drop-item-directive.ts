import { CDK_DRAG_PARENT, type CdkDrag } from '@angular/cdk/drag-drop';
import { Directive, inject, TemplateRef } from '@angular/core';

/** Marks the template that draws one item of a `vesk-drag-drop`. */
@Directive({
  selector: '[veskDragDropItem]',
  // Handles in the page's template cannot reach the elements of the list, so they ask here for their item.
  providers: [{ provide: CDK_DRAG_PARENT, useFactory: () => inject(DragDropItemDirective).drag }],
})
export class DragDropItemDirective {
  private readonly template = inject<TemplateRef<void>>(TemplateRef);
  private drag?: CdkDrag;

  templateIn(drag: CdkDrag): TemplateRef<void> {
    this.drag = drag;
    return this.template;
  }
}
