import { translate } from '~/core/translation/translation-service';
import type { PaymentMethod } from '~/models/payment-method';
import type { SelectItem } from '~/models/select-item';

export const isCard = ({ type }: PaymentMethod): boolean => type === 'card';

/** Whether the method can be charged. */
export const isUsable = ({ status }: PaymentMethod): boolean => status === 'succeeded';

/** Whether the method is on file. A bank account is even before it is verified. */
export const isOnFile = (method: PaymentMethod): boolean =>
  isCard(method) ? !!method.metadata.last4 : method.type === 'us_bank_account';

export const paymentMethodIcon = (method: PaymentMethod): string =>
  isCard(method) ? 'assets/svg/card.svg' : 'assets/img/bank.png';

/** "Card ending in 4242", translated. */
export function paymentMethodName(method: PaymentMethod): string {
  const { last4 } = method.metadata;
  if (!last4) return translate(isCard(method) ? 'Card' : 'Bank Account');
  return translate(isCard(method) ? 'Card ending in {last4}' : 'Bank Account ending in {last4}', { last4 });
}

/** "Card ending in 4242 (primary)", translated. */
export const getPaymentMethodLabel = (method: PaymentMethod): string =>
  method.is_primary ? `${paymentMethodName(method)} ${translate('(primary)')}` : paymentMethodName(method);

/** The usable methods as options of a select. */
export const paymentMethodItems = (methods: readonly PaymentMethod[]): SelectItem<number>[] =>
  methods.filter(isUsable).map((method) => ({
    value: method.id,
    viewValue: getPaymentMethodLabel(method),
    icon: paymentMethodIcon(method),
  }));

/** How `app-charge-badge` shows a status. */
export interface StatusLook {
  class: 'charge-badge-success' | 'charge-badge-pending' | 'charge-badge-canceled' | '';
  /** The name of an icon in `assets/svg/`. */
  icon: string;
}

const LOOKS: Partial<Record<string, StatusLook>> = {
  succeeded: { class: 'charge-badge-success', icon: 'checkmark-circle' },
  action_required: { class: 'charge-badge-pending', icon: 'warning' },
};

export const statusLook = ({ status }: PaymentMethod): StatusLook => LOOKS[status] ?? { class: '', icon: '' };

/** Adds the look of its status to each method. */
export const parsePaymentMethods = (methods: readonly PaymentMethod[]): (PaymentMethod & StatusLook)[] =>
  methods.map((method) => ({ ...method, ...statusLook(method) }));
