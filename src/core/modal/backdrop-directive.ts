import { Directive, ElementRef, inject, output } from '@angular/core';

/**
 * Reports presses on the background of a dialog: `<div appBackdrop (backdropPress)="close()">`. If people select text
 * in the dialog and let go beyond its edge, browsers report a click on the background, but this directive does not.
 */
@Directive({ selector: '[appBackdrop]' })
export class BackdropDirective {
  readonly backdropPress = output<MouseEvent>();

  constructor() {
    const backdrop = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let beganInDialog = false;
    backdrop.addEventListener('pointerdown', ({ target }) => (beganInDialog = target !== backdrop), true);
    backdrop.addEventListener('click', (event) => {
      if (event.target === backdrop && !beganInDialog) this.backdropPress.emit(event);
      beganInDialog = false;
    });
  }
}
