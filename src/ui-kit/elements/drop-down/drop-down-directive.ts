import { afterRenderEffect, Directive, effect, ElementRef, inject, signal } from '@angular/core';
import { isTouch } from '../select/is-touch';

/**
 * Makes an element hold a drop-down of its own: it closes when the person presses outside, leaves it with the Tab key
 * or presses Escape, which puts the focus back on the button that opened it. The part that drops down wears the
 * class "drop-down" and stays within the window; the arrow keys go through its elements of the class "row".
 */
@Directive({
  host: { '(keydown)': 'onKey($event)', '(focusout)': 'onFocusOut($event)' },
})
export class DropDownDirective {
  readonly isOpen = signal(false);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    effect((onCleanup) => {
      if (!this.isOpen()) return;
      const onPress = (event: Event) => {
        if (!this.host.contains(event.target as Node)) this.isOpen.set(false);
      };
      document.addEventListener('pointerdown', onPress, true);
      onCleanup(() => document.removeEventListener('pointerdown', onPress, true));
    });
    afterRenderEffect(() => {
      const panel = this.isOpen() && this.host.querySelector<HTMLElement>('.drop-down');
      if (!panel) return;
      const outside = panel.getBoundingClientRect().right + 8 - document.documentElement.clientWidth;
      if (outside > 0) panel.style.translate = `${-outside}px`;

      const current = panel.querySelector<HTMLElement>('.row[aria-current=true]');
      current?.scrollIntoView({ block: 'nearest' });
      const search = isTouch() ? null : panel.querySelector<HTMLElement>('input');
      (search ?? current ?? panel.querySelector<HTMLElement>('.row'))?.focus({ preventScroll: true });
    });
  }

  /** Closes after a choice made in the list, whose focus would be lost with it. */
  close() {
    this.isOpen.set(false);
    this.host.querySelector<HTMLElement>('[aria-expanded]')?.focus();
  }

  protected onKey(event: KeyboardEvent) {
    if (!this.isOpen()) return;
    if (event.key === 'Escape') {
      // The panel or modal around it stays open.
      event.stopPropagation();
      this.close();
    }
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    if (!step) return;
    event.preventDefault();
    const rows = [...this.host.querySelectorAll<HTMLElement>('.drop-down .row')];
    const current = rows.indexOf(document.activeElement as HTMLElement);
    rows.at((current + step) % rows.length)?.focus();
  }

  protected onFocusOut(event: FocusEvent) {
    const next = event.relatedTarget as Node | null;
    if (next && !this.host.contains(next)) this.isOpen.set(false);
  }
}
