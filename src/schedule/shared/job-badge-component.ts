import { booleanAttribute, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { getAvatarGradient } from '~/core/util/avatar-gradient';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { jobTone } from '../job-badge/job-tone';
import type { JobStatusData } from './job-status';

/**
 * The state of a job: the pro's initials or a picture, and the word for it. Empty without a status.
 *
 *     <app-job-badge [status]="status()" />
 */
@Component({
  selector: 'app-job-badge',
  imports: [ImageComponent, TranslatePipe],
  template: `
    @if (status(); as status) {
      @if (status.icon_type === 'initials') {
        <span class="mark initials" aria-hidden="true" [class]="status.class" [style.background]="avatar()">
          {{ status.initials }}
          @if (corner(); as corner) {
            <vesk-image class="corner" width="10" [src]="corner" />
          }
        </span>
      } @else if (status.icon_type === 'image') {
        <vesk-image class="mark" width="16" [class]="status.class" [src]="status.icon" />
      }
      <span class="word" [class.unseen]="markOnly()">{{ status.name | translate }}</span>
    }
  `,
  styleUrl: './job-badge-component.scss',
  host: { '[class]': 'tone()' },
})
export class JobBadgeComponent {
  readonly status = input.required<JobStatusData | null | undefined>();
  /** Whether to leave out the word, for places without room. Screen readers still read it. */
  readonly markOnly = input(false, { transform: booleanAttribute });

  protected readonly tone = computed(() => jobTone(this.status()));
  protected readonly avatar = computed(() => getAvatarGradient(this.status()?.initials ?? ''));
  protected readonly corner = computed(() => CORNERS[this.status()?.class ?? '']);
}

const CORNERS: Record<string, string | undefined> = {
  'pro-initials-on-the-way': 'assets/svg/car.svg',
  'pro-initials-arrived-at-home': 'assets/svg/car.svg',
  'pro-initials-having-issues': 'assets/svg/warning.svg',
};
