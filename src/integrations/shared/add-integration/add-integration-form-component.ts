import { Component, computed, effect, inject, input, untracked } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ArrivingProperties } from '~/account/shared/arriving-properties';
import { ClientService } from '~/account/shared/client-service';
import { FeatureRequestsService } from '~/account/shared/feature-requests-service';
import { AnalyticsService } from '~/core/analytics/analytics-service';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { together } from '~/core/data/together';
import { environment } from '~/core/environment/environment';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageFinder } from '~/core/navigation/page-finder';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { Handover } from '~/core/storage/handover';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import { StepFrameComponent } from '~/onboarding/shared/steps/step-frame-component';
import { GOALS_PAGE } from '~/onboarding/shared/steps/step-host';
import { parseAddressList } from '~/properties/shared/property-names';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { wayOn } from '~/shell/panel/way-on';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import type { SuccessPageParams } from '~/shell/success/success-page-params';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputInternationalPhoneComponent } from '~/ui-kit/elements/input-international-phone/input-international-phone-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { MarkdownComponent } from '~/ui-kit/layout/markdown/markdown-component';
import { VendorSignIns } from '../../authorization/vendor-sign-ins';
import { findSourceType } from '../catalogue';
import { CatalogueEntryComponent } from '../../catalogue/catalogue-entry-component';
import { endOfSource, sourceName, SYNC_ISSUE } from '../../connections/connection-rules';
import { KINDS } from '../../connections/kinds';
import { Sources } from '../../connections/sources';
import { GuestReservationsService } from '../guest-reservations-service';
import type { GuestReservationSource, IntegrationFormat, IntegrationSrcType } from '../reservation-source';
import { type SignIn, VENDORS, vendorDomain } from '../../vendors';
import { fieldsAskedFor, integrationFields } from '../../add-integration/integration-fields';
import {
  CONCIERGE_REQUEST_RESULTS,
  CONCIERGE_RESULT,
  signInResult,
  stepAfterSync,
  syncingResult,
} from '../../add-integration/results';
import { VendorSourcesComponent } from '../../add-integration/vendor-sources-component';
import {
  firstOption,
  getIntegrationOptionItems,
  makesSource,
  signInFor,
  supportsDirectIntegration,
} from '../../add-integration/ways-to-connect';

const CALENDAR_LINK = 'add-integration-calendar-link';

/**
 * Connects an entry of the catalogue in the way that the person chooses, perhaps on another page. The typed values are
 * secret, and never go into the page's parameters.
 */
@Component({
  selector: 'vesk-add-integration-form',
  imports: [
    ButtonComponent,
    CardComponent,
    CatalogueEntryComponent,
    DividerComponent,
    ErrorMessageComponent,
    FormDirective,
    FormsModule,
    ImageComponent,
    InputComponent,
    InputInternationalPhoneComponent,
    LoadErrorComponent,
    MarkdownComponent,
    RadioButtonComponent,
    SelectComponent,
    TextComponent,
    TextareaComponent,
    TranslatePipe,
    VendorSourcesComponent,
  ],
  templateUrl: './add-integration-form-component.html',
  styleUrl: './add-integration-form-component.scss',
})
export class AddIntegrationFormComponent {
  protected readonly viewer = inject(Viewer);
  private readonly params = inject(PageParams);
  private readonly inPanel = inject(IN_PANEL);
  private readonly auth = inject(AuthState);
  private readonly client = inject(ClientService);
  private readonly reservations = inject(GuestReservationsService);
  private readonly requests = inject(FeatureRequestsService);
  private readonly signIns = inject(VendorSignIns);
  private readonly arriving = inject(ArrivingProperties);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly analytics = inject(AnalyticsService);
  private readonly confirmService = inject(ConfirmService);
  private readonly panel = inject(RightSidePanelService);
  protected readonly pages = inject(PageFinder);
  protected readonly util = inject(UtilService);
  private readonly handover = inject(Handover);
  private readonly goOn = wayOn();
  /** The step of getting started in which the form stands, if any. */
  private readonly step = inject(StepFrameComponent, { optional: true });
  private readonly cameFromGoals = !!this.step || this.params.get('cameFromGoals') === true;

  readonly entry = input.required<IntegrationSrcType>();
  readonly isUpdatingIntegration = input(false);
  /** The source that needs new details. */
  readonly integrationId = input<number>();
  /** Set while people add properties: only the direct way is offered, and a phone number is asked for. */
  readonly isSelfBookingFlow = input(false);

  private readonly sources = new Sources();
  private readonly types = query(() => this.reservations.sourceTypes());
  private readonly queries = inject(QueryClient);
  private readonly steps = new Steps();
  /** A new source whose first sync has failed. The next source replaces it. */
  private failed?: GuestReservationSource;
  protected readonly load = together(this.types, ...this.sources.reads);
  protected readonly isLoaded = computed(() => this.sources.isLoaded() && !!this.types.data());
  protected readonly integration = computed(() => this.sources.byId(this.integrationId()));
  protected readonly vendorSources = computed(() =>
    this.sources.all().filter((source) => source.guest_reservation_source_type.name === this.entry().name),
  );
  private readonly properties = computed(() => this.sources.properties.data() ?? []);
  protected readonly propertyItems = computed(() => parseAddressList(this.properties()));

  protected readonly optionItems = computed(() =>
    getIntegrationOptionItems(this.entry(), this.viewer.isAdmin()),
  );
  protected readonly option = computed(() => {
    const best = firstOption(this.entry());
    const offered = this.optionItems().map(({ value }) => value);
    const first = this.viewer.isAdmin() || offered.includes(best) ? best : (offered[0] ?? best);
    return this.params.get<IntegrationFormat>('integrationOption') ?? first;
  });
  protected readonly kind = computed(() => KINDS[this.option()]);
  protected readonly credentialLabels = computed(() => VENDORS[this.entry().name]?.fields);
  protected readonly longDescription = computed(() => {
    const { integrations, long_description } = this.entry();
    const ofOption = this.isSelfBookingFlow()
      ? undefined
      : integrations?.find(({ format }) => format === this.option());
    return ofOption?.long_description || long_description;
  });
  protected readonly buttonText = computed(() => {
    if (this.isUpdatingIntegration()) return 'Update Integration';
    return this.option() === 'api' && !supportsDirectIntegration(this.entry())
      ? 'Request Integration'
      : 'Add Integration';
  });
  protected readonly zapierUrl = environment.zapier_url;

  protected readonly form = integrationFields();
  // Fills in the property only once: it must stay when a new source replaces the old one.
  protected readonly submission = new Submission(this.form, () => {
    if (!this.isLoaded() || this.form.controls.addressId.value) return null;
    const properties = this.properties();
    const current = untracked(() => this.client.getSelectedAddressId(properties));
    return { addressId: this.integration()?.address_id ?? current };
  });

  constructor() {
    const link = this.handover.take<string>(CALENDAR_LINK);
    if (link && this.params.get('lacksProperty')) this.form.controls.importUrl.setValue(link);
    effect(() => {
      const asked = fieldsAskedFor(this.entry().name, this.option());
      if (this.isSelfBookingFlow()) asked.push('phone');
      untracked(() => {
        for (const [name, control] of Object.entries(this.form.controls)) {
          if (asked.includes(name)) control.enable();
          else control.disable();
        }
      });
    });
  }

  protected choose(integrationOption: IntegrationFormat): void {
    this.params.set({ integrationOption });
    this.submission.error.set('');
  }

  protected async addProperties(): Promise<void> {
    // Keeps the typed link, since the page ends when another one covers it.
    this.handover.leave(CALENDAR_LINK, this.form.controls.importUrl.value);
    this.params.set({ lacksProperty: true });
    if (!this.step) await this.panel.navigateTo('add-property', { isForOpener: true });
    else await this.step.host.open('property', { redirectAfterProperty: 'addDirectIntegration' });
  }

  protected readonly addReservationSource = pressAction(async () => {
    const handOff = this.handOff();
    if (!handOff && !this.submission.check()) return;
    await (handOff ?? this.addIntegration());
    void this.onboarding.markGoalAsCompleted('selectIntegration');
  }, this.submission.error);

  protected async deactivateIntegration(source: GuestReservationSource): Promise<void> {
    const isDisabled = await this.confirmService.confirm({
      title: 'Disable Integration?',
      body: `${translate('{name} will be disabled.', { name: sourceName(source) })} ${translate(endOfSource(source))}`.trim(),
      backText: 'Go Back',
      confirmText: 'Disable',
      isDestructive: true,
      confirmAction: () =>
        this.reservations.deactivateIntegration(source.id).catch((error: unknown) => {
          this.submission.error.set(errorMessage(error));
          throw error;
        }),
    });
    if (!isDisabled) return;
    if (this.inPanel()) this.panel.closeRightSidePanel();
    else await this.panel.returnTo(this.params, 'integrations/all');
  }

  /** Opens a sign-in or another page, or asks the concierge. Undefined if the form itself adds the source. */
  private handOff(): Promise<void> | undefined {
    const [entry, option] = [this.entry(), this.option()];
    const signIn = signInFor(entry, option);
    if (signIn) return this.startSignIn(signIn);
    if (entry.name === 'Slack' && option === 'notification') {
      return this.panel.navigateTo('add-account-notification', { selectedChannel: 'slack' });
    }
    return makesSource(entry, option) ? undefined : this.requestIntegration();
  }

  private async startSignIn(signIn: SignIn): Promise<void> {
    await this.signIns.start(signIn);
    const bringsProperties = signIn.key !== 'remotelock';
    const warning = bringsProperties ? this.getDeDuplicationWarning() : '';
    const result = signInResult(this.entry().name, vendorDomain(signIn), warning);
    if (bringsProperties) {
      // Expects new properties in this tab, too, although the other tab adds the source.
      await this.arriving.expect();
      if (!this.properties().length) result.buttonRoute = GOALS_PAGE;
      else if (this.isSelfBookingFlow()) result.buttonRoute = 'direct-integration-options';
    }
    await this.showResult(result);
  }

  private async requestIntegration(): Promise<void> {
    // Not translated: a key for the back end.
    const key = `${this.entry().name || 'Unknown'} + integration`;
    await this.showResult(CONCIERGE_REQUEST_RESULTS[await this.requests.request({ key, note: '' })]);
  }

  private async addIntegration(): Promise<void> {
    const option = this.option();
    const { phone, ...entered } = this.form.value;
    // Makes the warning first, since it is about the properties from before this source.
    const warning = await this.steps.run('warning', () => Promise.resolve(this.getDeDuplicationWarning()));
    if (phone)
      await this.steps.runFor('phone', phone, () => this.client.saveClientSettings({ profile: { phone } }));
    // At the same property, the back end replaces the failed source by itself.
    if (this.failed && this.failed.address_id !== entered.addressId)
      await this.reservations.deactivateIntegration(this.failed.id);
    this.failed = undefined;
    const step = JSON.stringify([option, entered]);
    const formerIds = this.vendorSources().map(({ id }) => id);
    const source = await this.steps.create(
      step,
      () => this.addSource(option),
      () => this.findAdded(formerIds),
    );
    if (source.state === 'paused') {
      this.failed = source;
      this.steps.forget(step);
      throw new Error(SYNC_ISSUE);
    }
    this.steps.run('checkout', () => this.trackInitiateCheckout()).catch(() => undefined);
    const properties = await this.client.getAddresses(true);

    if (option === 'icalendar') {
      await this.goOn(`automatic-booking-property/${source.address_id}`, {
        integrationId: source.id,
        cameFromAddIntegration: true,
        cameFromGoals: this.cameFromGoals,
      });
    } else if (option === 'concierge_integration') {
      await this.showResult(CONCIERGE_RESULT);
    } else {
      const result = syncingResult(this.entry().name, option === 'api' ? warning : '');
      await this.showResult(result, stepAfterSync(properties));
    }
  }

  private async findAdded(formerIds: readonly number[]): Promise<GuestReservationSource | undefined> {
    return (await this.queries.fetch(this.reservations.sources(), 0)).find(
      ({ id, guest_reservation_source_type: type }) =>
        type.name === this.entry().name && !formerIds.includes(id),
    );
  }

  private addSource(option: IntegrationFormat): Promise<GuestReservationSource> {
    const { name } = this.entry();
    const values = this.form.getRawValue();
    const typeId = findSourceType(this.types.data() ?? [], name, option)?.id ?? 0;
    if (option === 'api') {
      return this.reservations.addDirectReservationSource({
        guest_reservation_source_type_id: typeId,
        data: VENDORS[name]?.data?.(values),
      });
    }
    if (option === 'concierge_integration') {
      return this.reservations.addConciergeReservationSource({
        guest_reservation_source_type_id: typeId,
        data: {
          username: values.conciergeLogin,
          password: values.conciergePassword,
          notes: values.conciergeNotes,
        },
      });
    }
    const feed = { addressId: Number(values.addressId), importUrl: values.importUrl.trim() };
    return this.reservations.addiCalReservationSource(feed, typeId);
  }

  private getDeDuplicationWarning(): string {
    if (!this.properties().length) return '';
    const type = findSourceType(this.types.data() ?? [], this.entry().name, 'api') ?? this.entry();
    return translate(
      type.allow_deduplication
        ? "When importing addresses, we will attempt to match your existing addresses. If we can't find a match, we will make a new one."
        : 'When importing, we will add all addresses from your integration. If you already have an address, a duplicate may be made and you will need to remove them manually.',
    );
  }

  private async trackInitiateCheckout(): Promise<void> {
    if (this.auth.isGuest()) return;
    const { customer_account } = await this.client.getMe();
    if (customer_account.first_booking) await this.analytics.trackInitiateCheckout();
  }

  private showResult(
    result: SuccessPageParams,
    buttonRoute = this.cameFromGoals ? GOALS_PAGE : result.buttonRoute,
  ): Promise<void> {
    return this.goOn('success', { ...result, buttonRoute });
  }
}
