import { booleanAttribute, Directive, input } from '@angular/core';
import { MatRipple } from '@angular/material/core';

@Directive({
  selector: '[veskRipple]',
  hostDirectives: [
    {
      directive: MatRipple,
      inputs: [
        'matRippleColor: color',
        'matRippleUnbounded: unbounded',
        'matRippleCentered: centered',
        'matRippleRadius: radius',
      ],
    },
  ],
  host: {
    class: 'vesk-ripple-wrapper',
    '[class.vesk-ripple-desktop-and-mobile-color]': 'desktopAndMobileColor()',
  },
})
export class RippleDirective {
  readonly desktopAndMobileColor = input(false, { transform: booleanAttribute });
}
