import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import { formatCents } from '~/core/format/v-currency-pipe';
import { aroundLink } from '~/core/translation/around-link';
import { translate } from '~/core/translation/translation-service';
import type { BillingHistoryItem, CompleteHistoryItem } from '~/models/billing-history-item';
import type { PaymentMethod } from '~/models/payment-method';
import { FormatStatePipe } from '~/ui-kit/layout/pipes/format-state-pipe';
import { isCard } from '../shared/payment-methods';
import { type BillingRow, isPendingCharge } from './billing-rows';

export type BillingLink =
  | { to: 'job'; jobId: number }
  | { to: 'pro'; proId: number }
  | { to: 'subscription' }
  | { to: 'waiver'; bookingId: number }
  | { to: 'refund-article' };

/** A part of a line, translated, with the spaces around it. */
export interface Piece {
  text: string;
  link?: BillingLink;
}

/** The texts beside and below a row's amount. */
export interface RowText {
  caption: string;
  lines: Piece[][];
}

type Use = BillingHistoryItem['details'][number];

// Not translated: a value of the back end.
const SUBSCRIPTION_INVOICE = 'Infrastructure::Models::Plan::SubscriptionInvoice';
const STATES = new FormatStatePipe();

/** The texts of a row in the billing history. */
export function listText(row: BillingRow, propertyName: (id: number) => string | undefined): RowText {
  const method = row.payment_method;
  if (isPendingCharge(row)) {
    const last4 = method?.metadata.last4;
    const bank = last4 ? translate('Bank account ending in {last4}', { last4 }) : translate('Bank account');
    return {
      caption: translate(method?.type === 'card' ? 'charge' : 'debit'),
      lines: methodLines(method, bank),
    };
  }
  const uses = row.details.map((use) =>
    useLine(
      use,
      isOwed(row)
        ? ''
        : translate('{amount} used from {source}', {
            amount: formatCents(use.amount_used),
            source: sourceOf(row),
          }).trim(),
      () => {
        if (use.debit_fee) {
          return [
            plain(
              translate('by a {percent}% payment processing fee', { percent: use.debit_fee.fee_percentage }),
            ),
          ];
        }
        const property = use.address_id && propertyName(use.address_id);
        const place = property ? plain(translate('at {property}', { property })) : [];
        return use.transferred_to
          ? [place, byTeam(use.transferred_to.team)]
          : [byJob(use, isOwed(row)), place];
      },
    ),
  );
  return {
    caption: isOwed(row)
      ? translate('owed')
      : words(row.credit_type === 'credit' && translate('credit'), paidWith(row)),
    lines: [...originLines(row, creditName(row)), ...uses],
  };
}

/** The texts of a row on its own page. */
export function itemText(row: BillingRow): RowText {
  const method = row.payment_method;
  if (isPendingCharge(row)) {
    return { caption: translate('charge'), lines: methodLines(method, translate('Bank Account')) };
  }
  const giver =
    row.added_by === 'concierge' ? (row.transferred_from?.account_name ?? translate('Concierge')) : null;
  const uses = row.details.map((use) =>
    useLine(
      use,
      isOwed(row) ? '' : translate('{amount} used', { amount: formatCents(use.amount_used) }),
      () => [use.transferred_to ? byTeam(use.transferred_to.team) : byJob(use, isOwed(row))],
    ),
  );
  return {
    caption: words(
      row.credit_type && translate(isOwed(row) ? 'owed' : row.credit_type),
      method &&
        translate(isCard(method) ? 'on card {last4}' : 'on bank {last4}', { last4: method.metadata.last4 }),
    ),
    lines: [...originLines(row, giver), ...uses],
  };
}

/** Whether neither credit nor a card has paid yet. */
const isOwed = ({ credit_type }: BillingHistoryItem): boolean => credit_type === 'debt';

function methodLines(method: PaymentMethod | null | undefined, bankAccount: string): Piece[][] {
  if (!method) return [];
  const { last4, bank_name, account_type } = method.metadata;
  const name = isCard(method)
    ? words(translate('Card ending in {last4}', { last4 }), method.is_primary && translate('(primary)'))
    : bankAccount;
  return [name, ...(bank_name ? [account_type ? `${bank_name} | ${account_type}` : bank_name] : [])].map(
    plain,
  );
}

const digitsOf = (item: CompleteHistoryItem) => item.payment_method?.metadata.last4 || item.last4;

function paidWith(item: CompleteHistoryItem): string {
  const values = { last4: digitsOf(item) };
  if (item.payment_method?.type === 'us_bank_account')
    return translate('credit from account {last4}', values);
  if (item.payment_method?.type !== 'card') return item.credit_type === 'charge' ? translate('charge') : '';
  return translate(
    item.added_by === 'concierge' ? 'credit from card {last4}' : 'charge on card {last4}',
    values,
  );
}

/** The credit's name, translated unless it is an account's. */
function creditName({ from_credit_type_name: name, transferred_from }: BillingHistoryItem): string {
  return transferred_from ? (name ?? '') : translate(name ?? '');
}

function sourceOf(item: CompleteHistoryItem): string {
  const last4 = digitsOf(item);
  if (!item.payment_method) return translate('{name} credit', { name: creditName(item) }).trim();
  if (item.payment_method.type === 'card')
    return translate('card ending in {last4}', { last4: last4 || '000' });
  if (item.payment_method.type !== 'us_bank_account') return '';
  return last4 ? translate('bank account ending in {last4}', { last4 }) : translate('bank account');
}

/** Where a credit came from: a job, or else `giver`. */
function originLines(item: BillingHistoryItem, giver: string | null): Piece[][] {
  if (item.credit_type !== 'credit') return [];
  if (item.added_by === 'cleaning') {
    return [
      linked(
        translate('Added from job on {link}'),
        jobDate(item.source_cleaning_id, item.source_cleaning_date),
      ),
    ];
  }
  return giver === null ? [] : [plain(translate('Added by {name}', { name: giver }))];
}

/** What a part of the money was used for. `purpose` makes the text, except for refunds and the subscription. */
function useLine(use: Use, used: string, purpose: () => Piece[][]): Piece[] {
  if (use.debit_type === 'refund') {
    const article: Piece = { text: translate('Where is my refund?'), link: { to: 'refund-article' } };
    return linked(translate('{amount} refunded. {link}', { amount: formatCents(use.amount_used) }), article);
  }
  const phrases =
    use.debit_source_billable_type === SUBSCRIPTION_INVOICE
      ? [
          linked(translate('for {link}'), {
            text: translate('your subscription'),
            link: { to: 'subscription' },
          }),
        ]
      : purpose();
  const isFee =
    use.debit_type === 'debit' && ['cancelled', 'cancelled_once'].includes(use.cleaning_state ?? '');
  if (isFee && use.booking_id) {
    phrases.push([{ text: translate('Waive Fee'), link: { to: 'waiver', bookingId: use.booking_id } }]);
  }
  return [plain(used), ...phrases]
    .filter(([piece]) => piece?.text)
    .flatMap((phrase, index) => (index ? [...plain(' '), ...phrase] : phrase));
}

/** The job that money was spent on. Empty for other costs, such as the rent of a phone number. */
function byJob({ cleaning_id, cleaning_date, cleaning_state }: Use, isOwed: boolean): Piece[] {
  if (!cleaning_id) return [];
  const state = translate(STATES.transform(cleaning_state) ?? '');
  const sentence = isOwed ? 'for a {state} job on {link}' : 'by a {state} job on {link}';
  return linked(translate(sentence, { state }), jobDate(cleaning_id, cleaning_date));
}

const byTeam = ({ name, owner_id }: { name: string; owner_id: number | null }): Piece[] =>
  linked(translate('by {link}'), {
    text: name,
    link: owner_id === null ? undefined : { to: 'pro', proId: owner_id },
  });

const jobDate = (jobId: number | null, date: string | null): Piece => ({
  text: formatDateTime(date, 'MMM d'),
  link: jobId ? { to: 'job', jobId } : undefined,
});

const plain = (text: string): Piece[] => [{ text }];

function linked(sentence: string, link: Piece): Piece[] {
  const { before, after } = aroundLink(sentence);
  return [{ text: before.replace(/ $/, '\u00a0') }, link, { text: after }].filter(({ text }) => text);
}

const words = (...parts: (string | false | null | undefined)[]): string =>
  parts.filter(Boolean).join(' ').trim();
