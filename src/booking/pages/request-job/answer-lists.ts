import type { BookingFormAnswer } from '../../services/booking-payloads';
import { type BookingForms, kindOf, questionsOf } from '../../services/form/form-answers';

/** A job request lists its pictures and ticked options again, outside `booking_form`. */
export function answerLists(forms: BookingForms, answers: readonly BookingFormAnswer[]) {
  const ofKind = (kind: 'picture' | 'multi_select') =>
    answers.filter(({ input_id }) =>
      questionsOf(forms).some((question) => question.id === input_id && kindOf(question) === kind),
    );
  return {
    attachments: ofKind('picture').map((answer) =>
      typeof answer.value === 'string' ? { ...answer, fileName: answer.value.split('/').at(-1) } : answer,
    ),
    selectedCheckboxes: ofKind('multi_select'),
  };
}
