import { booleanAttribute, Component, input, type OnInit, signal, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';

/** A percentage as a bar whose colour shows the level. */
@Component({
  selector: 'vesk-bar',
  imports: [TranslatePipe],
  template: `
    @if (value() > 0) {
      <div
        role="meter"
        aria-valuemin="0"
        aria-valuemax="100"
        [attr.aria-label]="'Level' | translate"
        [attr.aria-valuenow]="value()"
        [class]="level()"
      >
        <div [style.width.%]="value()"></div>
      </div>
    } @else if (value() === 0) {
      -
    }
  `,
  styleUrl: './bar-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class BarComponent implements OnInit {
  /** From 0 to 100. */
  readonly value = input(1);
  readonly disableColor = input(false, { transform: booleanAttribute });

  protected readonly level = signal('');

  ngOnInit(): void {
    // Only the first value sets the colour. It stays while the bar fills up before people's eyes.
    if (this.disableColor()) return;
    this.level.set(this.value() > 66 ? 'vesk-green' : this.value() > 33 ? 'orange' : 'red');
  }
}
