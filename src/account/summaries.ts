import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { displayLanguage, translate } from '~/core/translation/translation-service';
import {
  buildNotificationSettingsArray,
  shortChannelName,
} from '~/integrations/shared/webhooks/notification-settings';
import type { Webhook } from '~/integrations/shared/webhooks/webhook';
import type { AccountType } from '~/models/account-type';
import type { ClientSettings } from '~/models/client-settings';
import type { MeRecord } from '~/models/me-record';
import type { BackupTime } from '~/models/reschedule-settings';
import { TelephonePipe } from '~/ui-kit/layout/pipes/telephone-pipe';
import { VweekdayPipe } from '~/ui-kit/layout/pipes/vweekday-pipe';
import { hasBackupTime } from './shared/backup-times-service';
import { LANGUAGES } from './shared/languages';

// The present settings in a few translated lines, shown under entries of "More" and "Account Settings". Empty while a
// record is missing.

const ACCOUNT_TYPES: Partial<Record<AccountType, string>> = {
  regular: 'Residential',
  realtor: 'Realtor',
  rental: 'Rental',
  company: 'Office',
};

export function contactLines(me: MeRecord | undefined, settings: ClientSettings | undefined): string[] {
  const phone = new TelephonePipe().transform(settings?.profile.phone);
  return [me?.customer_account.account_name, me?.current_user.name, me?.current_user.email, phone].flatMap(
    (line) => line || [],
  );
}

export function accountTypeLines(type: AccountType | null | undefined): string[] {
  return translated(type && ACCOUNT_TYPES[type]);
}

export function languageLines(): string[] {
  return translated(LANGUAGES.find(({ value }) => value === displayLanguage())?.viewValue);
}

export function chargeLines(settings: ClientSettings | undefined): string[] {
  const type = settings?.billing?.charge.type;
  return translated(
    type && (type === 'before_cleaning' ? 'Charge in advance (save 10%)' : 'Charge after jobs are done'),
  );
}

export function backupTimeLines(times: readonly BackupTime[] | undefined): string[] {
  return orNone(
    times?.filter(hasBackupTime).map(({ week_day, start_time, end_time }) => {
      const day = new VweekdayPipe().transform(week_day, true);
      return `${day} ${formatDateTime(start_time, 'h:mma')} - ${formatDateTime(end_time, 'h:mma')}`;
    }),
  );
}

export function notificationLines(webhooks: readonly Webhook[] | undefined): string[] {
  const settings = webhooks && buildNotificationSettingsArray(webhooks, { withAddress: false });
  return orNone(
    settings?.map(
      ({ display_name, channels }) =>
        `${translate(display_name)}: ${channels.map(shortChannelName).join(', ')}`,
    ),
  );
}

function translated(text: string | null | undefined): string[] {
  return text ? [translate(text)] : [];
}

function orNone(lines: string[] | undefined): string[] {
  return lines?.length === 0 ? [translate('None')] : (lines ?? []);
}
