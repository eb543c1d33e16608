import { Injectable, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { AccountMetadata } from '~/core/session/account-metadata';
import { translate } from '~/core/translation/translation-service';

export const UPSELL_SETTINGS = [
  {
    field: 'earlyCheckInInstructions',
    key: 'upsell_early_checkin_instructions',
    label: 'Early Check-In Instructions',
    placeholder: 'Default instructions for handling early check-in requests',
    error: 'Early check-in instructions are required',
    text: 'Please confirm that cleaning will be completed in time for the requested early check-in.',
  },
  {
    field: 'lateCheckOutInstructions',
    key: 'upsell_late_checkout_instructions',
    label: 'Late Check-Out Instructions',
    placeholder: 'Default instructions for handling late check-out requests',
    error: 'Late check-out instructions are required',
    text: 'Please ensure the guest understands that late check-out may affect the cleaning schedule.',
  },
  {
    field: 'midStayCleanInstructions',
    key: 'upsell_midstay_clean_instructions',
    label: 'Mid-Stay Clean Instructions',
    placeholder: 'Default instructions for handling mid-stay clean requests',
    error: 'Mid-stay clean instructions are required',
    text: 'Please schedule the mid-stay clean at a time when the guest will not be present.',
  },
] as const;

export type UpsellInstructions = Partial<Record<(typeof UPSELL_SETTINGS)[number]['field'], string>>;

export const defaultInstructions = (): UpsellInstructions =>
  Object.fromEntries(UPSELL_SETTINGS.map(({ field, text }) => [field, translate(text)]));

/** The account's instructions for handling each kind of upsell. */
@Injectable({ providedIn: 'root' })
export class UpsellSettings {
  private readonly metadata = inject(AccountMetadata);

  /** What the account has saved. */
  readonly saved: QuerySource<UpsellInstructions> = {
    key: ['metadata', 'upsell-settings'],
    fetch: async () => {
      const entries = await Promise.all(
        UPSELL_SETTINGS.map(
          async ({ field, key }) => [field, await this.metadata.getValue(`external.${key}`)] as const,
        ),
      );
      return Object.fromEntries(entries.filter(([, value]) => value !== null));
    },
  };

  /** The instructions, or the default texts if reading fails. Show these, but never save them back. */
  getUpsellSettings(): Promise<UpsellInstructions> {
    return this.saved.fetch().catch(defaultInstructions);
  }

  saveUpsellSetting(key: string, value: string): Promise<void> {
    return this.metadata.addMetadata(key, value);
  }
}
