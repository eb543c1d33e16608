import { Injectable, inject } from '@angular/core';
import { RedirectCommand, Router } from '@angular/router';
import { ClientService } from '~/account/shared/client-service';
import { QueryClient } from '~/core/data/query-client';
import { environment } from '~/core/environment/environment';
import { errorMessage, isSignedOut } from '~/core/http/api-error';
import { AuthState } from '~/core/session/auth-state';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { GOALS_PAGE } from '~/onboarding/shared/steps/step-host';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import type { SuccessPageParams } from '~/shell/success/success-page-params';
import { stepAfterSync, syncingResult } from '../add-integration/results';
import { findSourceType } from '../shared/catalogue';
import { GuestReservationsService } from '../shared/guest-reservations-service';
import { IntegrationsService } from '../shared/integrations-service';
import { REMOTE_LOCK } from '../remote-access';
import { type SignIn, vendorDomain, vendorOfKey } from '../vendors';
import { matchLocations } from './lock-links';
import { VendorSignIns } from './vendor-sign-ins';
import type { ActivatedRouteSnapshot, GuardResult } from '@angular/router';

/** Handles the return from a vendor's sign-in page: redeems its code, and shows the result. */
@Injectable({ providedIn: 'root' })
export class AddIntegrationGuard {
  private readonly router = inject(Router);
  private readonly auth = inject(AuthState);
  private readonly queries = inject(QueryClient);
  private readonly client = inject(ClientService);
  private readonly integrations = inject(IntegrationsService);
  private readonly reservations = inject(GuestReservationsService);
  private readonly signIns = inject(VendorSignIns);
  private readonly confirmService = inject(ConfirmService);
  private readonly util = inject(UtilService);

  async canActivate(route: ActivatedRouteSnapshot): Promise<GuardResult> {
    const result = await this.receive(route).catch((error: unknown) => failure(errorMessage(error)));
    return result
      ? new RedirectCommand(this.router.parseUrl('/success-no-auth'), {
          state: { buttonText: 'Ok', ...result },
        })
      : this.router.parseUrl('/integrations/all');
  }

  /** The result. Null if the person does not want the connection. */
  private async receive({
    paramMap,
    queryParamMap,
  }: ActivatedRouteSnapshot): Promise<SuccessPageParams | null> {
    const vendor = vendorOfKey(paramMap.get('integration') ?? '');
    if (!vendor) return failure(translate('This integration is not known.'));
    const { name, signIn } = vendor;
    if (!this.auth.signedIn()) return notSignedIn(name);
    const code = queryParamMap.get('code');
    if (!code) {
      const reason = translate('The sign-in at {name} was not completed.', { name });
      return { ...failure(reason), buttonRoute: 'integrations/all' };
    }

    // Asks the person if the state is not known: a portal on the way back may have dropped it.
    const isWanted =
      (await this.signIns.redeem(signIn, queryParamMap.get('state'))) || (await this.ask(name));
    if (!isWanted) return null;

    const loading = this.util.showLoading();
    try {
      return signIn.key === 'remotelock'
        ? await this.addLock(signIn, code)
        : await this.addSource(name, signIn.key, code);
    } catch (error) {
      if (isSignedOut(error)) return notSignedIn(name);
      throw error;
    } finally {
      loading.dismiss();
    }
  }

  private ask(name: string): Promise<boolean> {
    return this.confirmService.confirm({
      title: translate('Add {name} Integration?', { name }),
      body: translate(
        'Only continue if you have just signed in to your own {name} account to connect it to VESK.',
        { name },
      ),
      backText: 'Cancel',
      confirmText: 'Add Integration',
      confirmAction: () => Promise.resolve(),
    });
  }

  private async addSource(
    name: string,
    key: Exclude<SignIn['key'], 'remotelock'>,
    code: string,
  ): Promise<SuccessPageParams> {
    const typeId =
      Number(environment[`${key}_source_type_id`]) ||
      findSourceType(await this.queries.fetch(this.reservations.sourceTypes()), name, 'api')?.id;
    const former = await this.client.getAddresses().catch(() => null);
    await this.reservations.addDirectReservationSource({
      guest_reservation_source_type_id: typeId ?? null,
      data: { code },
    });
    const result = syncingResult(name);
    if (former?.length === 0) return { ...result, buttonRoute: GOALS_PAGE };
    // Ignores a failed read: the source exists, and the code is used up.
    const properties = await this.client.getAddresses(true).catch(() => []);
    return { ...result, buttonRoute: stepAfterSync(properties) ?? result.buttonRoute };
  }

  private async addLock(signIn: SignIn, code: string): Promise<SuccessPageParams> {
    await this.integrations.addIntegration({ ...REMOTE_LOCK, data: { code } });
    // If linking fails, only says so: the lock is connected, and the code is used up.
    const body = await this.associateRemoteAddresses(vendorDomain(signIn)).catch((error: unknown) =>
      translate(
        'Its locations could not be associated with your VESK addresses: {reason}. Please associate them in the next page.',
        {
          reason: withoutStop(errorMessage(error)),
        },
      ),
    );
    return { header: 'RemoteLock Integration Added', body, buttonRoute: 'remotelock' };
  }

  /** Resolves with a text about the result. */
  private async associateRemoteAddresses(domain: string): Promise<string> {
    const [properties, locations] = await Promise.all([
      this.client.getMoreDetailAddresses(true),
      this.queries.fetch(this.integrations.remoteAccessAddresses, 0),
    ]);
    if (!locations.length) {
      return translate(
        "You haven't added any locations at {domain}. Please add locations and devices there, then associate them with your VESK addresses in the next page.",
        { domain },
      );
    }
    const links = matchLocations(locations, properties);
    if (links.length)
      await this.integrations.associateRemoteAccessAddresses({ remote_access_addresses_changes: links });
    return translate(
      'VESK found {found} locations added at {domain} and associated them with {linked} of your VESK addresses. Please double check the associations and select which device(s) to use in the next page.',
      { found: locations.length, domain, linked: links.length },
    );
  }
}

function notSignedIn(name: string): SuccessPageParams {
  return {
    icon: 'alert-circle',
    header: 'Please Contact the Concierge',
    body: translate(
      'You were not logged into {domain} so we were unable to complete adding the integration with {name}. Please log in and try again.',
      { domain: new URL(environment.web_site || environment.customer_portal).host, name },
    ),
  };
}

function failure(message: string): SuccessPageParams {
  return {
    icon: 'alert-circle',
    body: translate('{reason}. Please contact the concierge with any questions.', {
      reason: withoutStop(message),
    }),
  };
}

function withoutStop(sentence: string): string {
  return sentence.replace(/\.$/, '');
}
