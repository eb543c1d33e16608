// Not translated: no screen shows them.
const REFUNDED =
  'Refund successful. A refund will appear on your original payment method in 2-10 business days.';
// Not translated: as above.
const FOLLOWED_UP =
  'Your refund has been issued, and someone will reach out shortly to address your issue.  We would love to make things right.';

/** The reasons for a refund: as shown, as sent, and what is said once it is made. */
export function getRefundAnswers(): { text: string; textFormated: string; answer: string }[] {
  // Not translated: as above.
  return [
    { text: 'No availability I want', textFormated: 'no_availability', answer: REFUNDED },
    { text: 'Moving/traveling', textFormated: 'moving', answer: REFUNDED },
    { text: 'Don’t need cleaning right now', textFormated: 'do_not_need', answer: REFUNDED },
    { text: 'Unhappy with cleaning', textFormated: 'bad_cleaning', answer: FOLLOWED_UP },
    { text: 'Homekeeper canceled on me', textFormated: 'no_show', answer: FOLLOWED_UP },
    {
      text: 'I prefer to work directly with my Homekeeper',
      textFormated: 'work_directly',
      answer: 'Refund successful. A refund will appear on your original payment method in 2-4 business days.',
    },
  ];
}
