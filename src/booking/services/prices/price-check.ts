import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import type { BookingDraft } from '../../shared/sending/booking-draft';
import { findService } from '../../shared/service-option';
import { SEARCH_AGENT } from '../pro-choice';
import { ProChoicesService } from '../pro-choices-service';
import { pricedChoiceOf } from '../sending/draft-summary';
import { type PriceTerms, getDisplayPriceForJob } from './price-rules';

/** The time of a double click, whose second press must not confirm a price that nobody has read. */
const PAUSE_MS = 500;

/** Ends a press whose page names another sum than would be charged. `renew` then shows it. */
export async function refuseUnread(renew?: () => void): Promise<never> {
  await new Promise((done) => setTimeout(done, PAUSE_MS));
  renew?.();
  throw new Error('The price has changed. Please check it, then confirm again.');
}

/** Reads the price again before a booking: it may have changed since the page opened. */
@Injectable({ providedIn: 'root' })
export class PriceCheck {
  private readonly proChoices = inject(ProChoicesService);
  private readonly queries = inject(QueryClient);

  /** Rejects if the page shows another price. `renew` gets the draft with the new price. */
  async run(
    draft: BookingDraft | undefined,
    terms: PriceTerms | undefined,
    renew?: (draft: BookingDraft) => void,
  ): Promise<void> {
    const choice = draft && pricedChoiceOf(draft);
    if (!choice || !terms || !draft.service.serviceType) return;
    const who = draft.pro ? { ...draft.pro, kind: 'pro' as const } : SEARCH_AGENT;
    const source = this.proChoices.services(who, draft.addressId, draft.service.serviceType.id);
    const service = findService(await this.queries.fetch(source, 0), draft.service.key);
    if (!service) return;
    if (getDisplayPriceForJob({ ...choice, service }, terms) === getDisplayPriceForJob(choice, terms)) return;
    await refuseUnread(() => renew?.({ ...draft, service }));
  }
}
