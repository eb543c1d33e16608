import { NgTemplateOutlet } from '@angular/common';
import {
  booleanAttribute,
  Component,
  computed,
  EventEmitter,
  input,
  Output,
  ViewEncapsulation,
} from '@angular/core';
import { ImageComponent } from '../../elements/image/image-component';
import { guardPress } from '../../press-guard';
import { RippleDirective } from '../ripple/ripple-directive';

/** An icon by its name, such as "home". It is a button when somebody listens to `action`. */
@Component({
  selector: 'vesk-icon',
  imports: [ImageComponent, NgTemplateOutlet, RippleDirective],
  templateUrl: './icon-component.html',
  styleUrl: './icon-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class IconComponent {
  readonly name = input<string | null>();
  /** The address of a picture, in place of the icon called `name`. */
  readonly src = input<string | null>();
  readonly size = input<number | null>();
  readonly rippleEffect = input(false, { transform: booleanAttribute });
  /** A number on the corner of the icon. */
  readonly iconCount = input(0);
  /** What a press does, for screen readers. By default, the name of the icon. */
  readonly label = input<string | null>();

  // An emitter, not an output: only an emitter knows whether somebody listens.
  @Output() readonly action = new EventEmitter<void>();

  protected readonly picture = computed(() => this.src() || `assets/svg/${this.name()}.svg`);
  protected readonly press = guardPress(() => this.action.emit());
}
