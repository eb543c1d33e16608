import { Component, input } from '@angular/core';
import { environment } from '~/core/environment/environment';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CardLineComponent } from '../shared/cards/card-line-component';
import { OutsideLinkComponent } from '../shared/outside-link-component';

/** Reasons for a first booking. */
@Component({
  selector: 'app-why-vesk',
  imports: [CardComponent, CardLineComponent, OutsideLinkComponent, TranslatePipe],
  template: `
    <div class="stack">
      <h2 class="text-center extra-top-padding">{{ 'Why VESK?' | translate }}</h2>
      @if (hasWebSite && showContactConcierge()) {
        <vesk-card>
          <app-card-line icon="assets/img/concierge.svg" [heading]="'Concierge Phone Support' | translate">
            <span>
              {{ "We're happy to answer any questions!" | translate }}
              <app-outside-link text="Schedule a Call" path="schedule-integration-support" />
            </span>
          </app-card-line>
        </vesk-card>
      }
      @for (reason of reasons; track reason.title) {
        <vesk-card>
          <app-card-line [icon]="reason.image" [heading]="reason.title | translate">
            <span>
              {{ reason.text | translate }}
              @if ($last) {
                <app-outside-link text="See Reviews" path="reviews" />
              }
            </span>
          </app-card-line>
        </vesk-card>
      }
      <p class="note text-center">
        {{ '*All bookings subject to our' | translate }}
        @if (hasWebSite) {
          <app-outside-link text="terms" path="legal/property-managers-customer" />
        } @else {
          {{ 'terms' | translate }}
        }
      </p>
    </div>
  `,
  styleUrl: '../cards/cards.scss',
})
export class WhyVeskComponent {
  readonly showContactConcierge = input.required<boolean>();

  protected readonly hasWebSite = !!environment.web_site;
  protected readonly reasons = [
    {
      image: 'assets/img/peoples.svg',
      title: 'Top Performers',
      text: 'Use certified Pros to only get the best.',
    },
    {
      image: 'assets/img/satisfaction-guarantee.svg',
      title: 'Satisfaction Guaranteed',
      text: 'Protect yourself with our Satisfaction Guarantee.',
    },
    {
      image: 'assets/img/book-job.svg',
      title: 'Instantly Book',
      text: 'View availability instantly & manage the job online.',
    },
    {
      image: 'assets/img/5-star.svg',
      title: 'Trusted by Thousands',
      text: 'Over 50,000 people have used VESK.',
    },
  ];
}
