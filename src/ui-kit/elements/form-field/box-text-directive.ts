import type { Signal } from '@angular/core';
import { Directive, effect, ElementRef, inject, input, output } from '@angular/core';

/**
 * Shows a text in a native box and tells what is typed. The box is left alone while it holds the text already:
 * writing would move the caret, and wipe what a number box holds but does not tell (a lone "-").
 */
@Directive({ selector: '[veskBoxText]', host: { '(input)': 'onInput()' } })
export class BoxTextDirective {
  readonly veskBoxText = input.required<Signal<string>>();
  readonly typed = output<string>();
  private readonly box = inject<ElementRef<HTMLInputElement | HTMLTextAreaElement>>(ElementRef).nativeElement;

  constructor() {
    effect(() => this.show());
    // A quick key comes before the next drawing, and would bring back a text that the page has just cleared.
    this.box.addEventListener('keydown', () => this.show());
  }

  protected onInput() {
    this.typed.emit(this.box.value);
    // The page may have refused what was typed, which changes no signal.
    this.show();
  }

  private show() {
    const text = this.veskBoxText()();
    if (this.box.value !== text) this.box.value = text;
  }
}
