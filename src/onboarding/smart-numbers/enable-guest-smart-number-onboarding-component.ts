/*
 * Turns the switches that a person sets into a purchase of numbers, then moves on. The numbers
 * already owned come from a query and hold their switches on, while fresh choices gather in a
 * signal, and only these are sent on saving. After the purchase the path splits: if the page
 * parameters name a waiting step, this flow's steps are marked and that step replaces the page;
 * otherwise the host marks them and leaves the page. The purchase comes first on both paths, so if
 * it rejects, nothing is marked as done.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { PageParams } from '~/core/navigation/page-params';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import { CommunicationService } from '~/messages/shared/communication-service';
import { type ProxyNumber, SMART_NUMBER_NAMES } from '~/messages/shared/proxy-number';
import { SmartNumberOfferComponent } from '~/messages/shared/smart-number/smart-number-offer-component';
import { SmartNumberPricingComponent } from '~/messages/shared/smart-number/smart-number-pricing-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import { type StepName, stepAddress } from '../shared/onboarding-flow';
import { OnboardingProvider } from '../shared/onboarding-provider';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';

/**
 * Taken from the model, so a `type` below that the model does not know fails to compile.
 */
type Kind = ProxyNumber['number_type'];

export interface SmartNumberStepParams {
  /** The step that waits for a number. It follows this page. */
  redirectAfterSmartNumber?: StepName;
}

/**
 * Serves both as the name of this step, for its address, and as the flow whose steps are marked as
 * done.
 */
const FLOW = 'enableGuestSmartNumber';

/** Buys the account a number for its pros, one for its guests, or both. Parameters: `SmartNumberStepParams`. */
@Component({
  selector: 'app-enable-guest-smart-number-onboarding',
  imports: [
    ButtonComponent,
    CardComponent,
    FormDirective,
    SmartNumberOfferComponent,
    SmartNumberPricingComponent,
    StepFrameComponent,
    TextComponent,
    ToggleComponent,
  ],
  template: `
    <app-step-frame step="enableGuestSmartNumber" title="Add Smart Number">
      <app-smart-number-offer [backPage]="page">
        <form class="fields" veskForm>
          @if (owned().size < kinds.length) {
            <vesk-card>
              <div class="stack">
                <vesk-text header="Pricing" />
                <app-smart-number-pricing />
              </div>
            </vesk-card>
          }
          @for (kind of kinds; track kind.type) {
            @let isOwned = owned().has(kind.type);
            <vesk-card>
              <div class="stack">
                <div class="line">
                  <vesk-text class="texts" [header]="kind.name" />
                  <vesk-toggle
                    [label]="kind.name"
                    [toggled]="isOwned || chosen().has(kind.type)"
                    [disabled]="isOwned"
                    (toggleChanged)="choose(kind.type, $event)"
                  />
                </div>
                @for (step of kind.steps; track step) {
                  <vesk-text [secondaryBody]="step" />
                }
              </div>
            </vesk-card>
          }
          <vesk-button class="primary full-width" text="Save" [action]="save" />
        </form>
      </app-smart-number-offer>
    </app-step-frame>
  `,
  styles: `
    @use 'icon-lines';
  `,
})
export class EnableGuestSmartNumberOnboardingComponent {
  private readonly host = stepHost();
  private readonly communication = inject(CommunicationService);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly util = inject(UtilService);
  /**
   * Read once, when the page is created. Without a value here, `save` ends through the host's
   * `finish`.
   */
  private readonly next = inject(PageParams).get<StepName>('redirectAfterSmartNumber');

  protected readonly page = stepAddress(FLOW);
  /**
   * `type` ties an entry to `owned` and `chosen`, so it must be unique. The pricing stays while a
   * kind can still be bought: with only the guest number owned, 1 < 2 shows it, and with both, 2 <
   * 2 hides it.
   */
  protected readonly kinds: { type: Kind; name: string; steps: string[] }[] = [
    {
      type: 'homekeeper',
      name: SMART_NUMBER_NAMES.homekeeper,
      steps: [
        '1. Share this with pros who you want to be able to message in.',
        '2. As pros message in, they come into your Messages section.',
      ],
    },
    {
      type: 'guest',
      name: SMART_NUMBER_NAMES.guest,
      steps: [
        '1. Share this with guests, tenants, or anyone you want to be able message in.',
        '2. As guests message in, they come into your Messages section.',
      ],
    },
  ];

  /**
   * As long as there is no data, `owned` is an empty set.
   */
  private readonly numbers = query(() => this.communication.proxyNumbers);
  /** The numbers that the account has. Their switches stay on, since a bought number is kept. */
  protected readonly owned = computed(
    () => new Set((this.numbers.data() ?? []).map(({ number_type }) => number_type)),
  );
  /**
   * Holds only new choices. The template adds the owned kinds for display, so they never need to
   * be copied in here, where they would be sent as a purchase.
   */
  protected readonly chosen = signal<ReadonlySet<Kind>>(new Set());

  protected readonly save = pressAction(
    async () => {
      // An account that owns the pros' number and switches on the guests' one sends just
      // `['guest']`.
      await this.communication.obtainProxyNumbers([...this.chosen()]);
      // Returning the promise lets a rejection of `finish` reach `pressAction` like one of the
      // purchase.
      if (!this.next) return this.host.finish(FLOW, 'Settings saved successfully');
      // `goOn` marks nothing, unlike `finish`, so the steps are marked here. `completeSteps`
      // rejects if that fails, which keeps this page open.
      await this.onboarding.completeSteps(FLOW);
      await this.host.goOn(this.next);
      this.util.showSuccess('Settings saved successfully');
    },
    5000,
    'Error creating smart numbers',
  );

  /**
   * Builds a new set, because a signal does not notice a change inside the old one. From
   * {homekeeper}, switching on guest gives {homekeeper, guest}; switching off homekeeper then
   * leaves {guest}.
   */
  protected choose(kind: Kind, isOn: boolean): void {
    const others = [...this.chosen()].filter((other) => other !== kind);
    this.chosen.set(new Set(isOn ? [...others, kind] : others));
  }
}
