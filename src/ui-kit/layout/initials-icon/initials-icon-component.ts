import { booleanAttribute, Component, computed, input, ViewEncapsulation } from '@angular/core';
import { getAvatarGradient } from '~/core/util/avatar-gradient';
import { ImageComponent } from '../../elements/image/image-component';
import { parseInitials } from './parse-initials';

/** The avatar of a person: initials, or a figure for a contact known only by a number. The name stands beside it. */
@Component({
  selector: 'vesk-initials-icon',
  imports: [ImageComponent],
  template: `
    @if (isNumber()) {
      <vesk-image class="no-margin" src="assets/img/person-white.svg" width="1.4em" />
    } @else {
      {{ initials() }}
    }
  `,
  styleUrl: './initials-icon-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: {
    'aria-hidden': 'true',
    '[class]': 'size()',
    '[style.--avatar]': 'gradient()',
  },
})
export class InitialsIconComponent {
  readonly fullName = input<string | null>();
  readonly size = input<'small' | 'medium' | 'large'>('medium');
  readonly isUnknownNumber = input(false, { transform: booleanAttribute });

  protected readonly initials = computed(() => parseInitials(this.fullName()));
  protected readonly isNumber = computed(() => this.isUnknownNumber() || /\p{N}/u.test(this.initials()));
  protected readonly gradient = computed(() => getAvatarGradient(this.initials()));
}
