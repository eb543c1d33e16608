import { computed, Directive, input, numberAttribute, signal } from '@angular/core';

/** Makes an element as wide as so many tenths of its row: `veskSize="5"` is half of it. Narrow windows ignore it. */
@Directive({
  selector: '[veskSize]',
  host: {
    '[style.width]': 'width() ?? "inherit"',
    '[style.max-width]': 'width() ?? "inherit"',
    '[style.flex]': 'width()',
    '(window:resize)': 'windowWidth.set(window.innerWidth)',
  },
})
export class SizeDirective {
  readonly veskSize = input('');
  readonly breakOffset = input(1050, { transform: numberAttribute });

  protected readonly window = window;
  protected readonly windowWidth = signal(window.innerWidth);
  protected readonly width = computed(() => {
    const tenths = Number.parseFloat(this.veskSize());
    return this.windowWidth() >= this.breakOffset() && tenths ? `${tenths * 10}%` : null;
  });
}
