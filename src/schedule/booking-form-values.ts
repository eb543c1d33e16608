/** The option chosen in an answer, which holds it under the option's own key. */
export function getBookingFormSelectValue(answer: Record<string, string>): string {
  return Object.values(answer)[0] ?? '';
}

export function getBookingFormMultiselectValue(answers: readonly Record<string, string>[]): string {
  return answers.map(getBookingFormSelectValue).join(', ');
}
