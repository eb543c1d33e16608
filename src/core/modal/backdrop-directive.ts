import { Directive, ElementRef, inject, output } from '@angular/core';

/**
 * For the ground around a dialog: `<div appBackdrop (backdropPress)="close()">`. Whoever selects text in the dialog
 * and lets go beyond its edge clicks the ground too, as browsers see it, but has not pressed it.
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
