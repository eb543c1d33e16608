import type { Signal } from '@angular/core';
import { Directive, effect, ElementRef, inject, input, output } from '@angular/core';

/**
 * Shows a text in a native box and reports what is typed. A box that already holds the text is left alone: writing
 * would move the caret, and wipe what a number box shows but does not report (a lone "-").
 */
@Directive({ selector: '[veskBoxText]', host: { '(input)': 'onInput()' } })
export class BoxTextDirective {
  readonly veskBoxText = input.required<Signal<string>>();
  readonly typed = output<string>();
  private readonly box = inject<ElementRef<HTMLInputElement | HTMLTextAreaElement>>(ElementRef).nativeElement;

  constructor() {
    effect(() => this.show());
    // Shows the page's text before each key: if the page has just cleared the text, the key would bring it back.
    this.box.addEventListener('keydown', () => this.show());
  }

  protected onInput() {
    this.typed.emit(this.box.value);
    // Restores the text if the page refuses the new one, which changes no signal.
    this.show();
  }

  private show() {
    const text = this.veskBoxText()();
    if (this.box.value !== text) this.box.value = text;
  }
}
