import type { SelectItem } from '~/models/select-item';

export const REFUND_REASONS: SelectItem<string>[] = [
  { value: 'no_availability', viewValue: 'No availability I want' },
  { value: 'moving', viewValue: 'Moving/traveling' },
  { value: 'do_not_need', viewValue: 'Don’t need cleaning right now' },
  { value: 'bad_cleaning', viewValue: 'Unhappy with cleaning' },
  { value: 'no_show', viewValue: 'Pro canceled on me' },
  { value: 'work_directly', viewValue: 'I prefer to work directly with my Pro' },
];

/** Reasons for which the platform's staff contacts the customer. */
const COMPLAINTS = ['bad_cleaning', 'no_show'];

/** The message after a refund. */
export const refundAnswer = (reason: string): string =>
  COMPLAINTS.includes(reason)
    ? 'Your refund has been issued, and someone will reach out shortly to address your issue.  We would love to make things right.'
    : 'Refund successful. A refund will appear on your original payment method in 2-10 business days.';

// Not translated: no screen shows these texts.
const HOMEKEEPER_WORDING: Record<string, { text: string; answer?: string }> = {
  no_show: { text: 'Homekeeper canceled on me' },
  work_directly: {
    text: 'I prefer to work directly with my Homekeeper',
    answer: 'Refund successful. A refund will appear on your original payment method in 2-4 business days.',
  },
};

/** `REFUND_REASONS` with answers, for where a pro is called a homekeeper. `textFormated` is what is sent. */
export const getRefundAnswers = () =>
  REFUND_REASONS.map(({ value, viewValue }) => ({
    text: viewValue,
    textFormated: value,
    answer: refundAnswer(value),
    ...HOMEKEEPER_WORDING[value],
  }));
