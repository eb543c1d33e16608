import { Directive, inject, TemplateRef } from '@angular/core';

/** Marks a slide of a `vesk-carrousel`: `<vesk-photo-note *veskCarrousel [src]="url" />`. */
@Directive({ selector: '[veskCarrousel]' })
export class CarrouselDirective {
  readonly template = inject<TemplateRef<void>>(TemplateRef);
}
