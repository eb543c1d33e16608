import { Component, computed, inject, input } from '@angular/core';
import { environment } from '~/core/environment/environment';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

interface Step {
  title: string;
  text: string;
  picture: string;
  offersCall?: boolean;
}

const STEPS: Record<'requests' | 'payments', Step[]> = {
  requests: [
    {
      title: 'Pro is Added to Your Priorities',
      text: "When you have a job that needs a pro, we'll send them a job request per your priorities.",
      picture: 'assets/img/priority.svg',
    },
    {
      title: 'No Sign Up Necessary',
      text: "Pros will start getting notifications to accept your jobs by email or SMS. They don't need to sign up first or download anything.",
      picture: 'assets/img/send.svg',
    },
    {
      title: 'Pros Easily Accept',
      text: 'Pros accept with a tap, like an eSignature. You get notified when they accept, and can see it in VESK.',
      picture: 'assets/img/checkmark-calendar.svg',
    },
    {
      title: 'We Can Help',
      text: "We can make your pro comfortable with your process. Just schedule a 5-minute call with us to set this up, it's free.",
      picture: 'assets/img/help.svg',
      offersCall: true,
    },
  ],
  payments: [
    {
      title: 'Pro is Added to Your Priorities',
      text: 'Book jobs, send requests, or send them payment for a completed job.',
      picture: 'assets/img/priority.svg',
    },
    {
      title: 'No Sign Up Necessary',
      text: "Send a payment to your pro and they'll receive an email to accept it.",
      picture: 'assets/img/send.svg',
    },
    {
      title: 'Send Payment Now or Later',
      text: 'Send a payment for a past job or book one for the future.',
      picture: 'assets/img/payment-method.svg',
    },
  ],
};

/** Tells what follows once a pro is added, either for job requests or for payments. */
@Component({
  selector: 'app-next-steps',
  imports: [ImageComponent, TextComponent, TranslatePipe],
  template: `
    <h2>{{ 'What Happens Next?' | translate }}</h2>
    @for (step of steps(); track step.title) {
      <section>
        <vesk-image class="no-margin" width="20" [src]="step.picture" />
        <div>
          <h3>{{ step.title | translate }}</h3>
          <p>{{ step.text | translate }}</p>
          @if (step.offersCall && callAddress) {
            <vesk-text body="Book Call" (action)="goToBookCall()" />
          }
        </div>
      </section>
    }
  `,
  styleUrl: './next-steps-component.scss',
})
export class NextStepsComponent {
  private readonly util = inject(UtilService);

  readonly purpose = input.required<keyof typeof STEPS>();

  protected readonly steps = computed(() => STEPS[this.purpose()]);
  protected readonly callAddress = environment.add_pros_call_url;

  protected goToBookCall(): void {
    void this.util.openUrl(this.callAddress);
  }
}
