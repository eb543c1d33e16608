import { translate } from '~/core/translation/translation-service';
import type { BookingFormAnswer } from '../../services/booking-payloads';
import {
  type BookingForms,
  answerTo,
  choicesOf,
  isAnswered,
  isOther,
  kindOf,
  questionsOf,
  textsOf,
} from '../../services/form/form-answers';

export interface DetailsSummaryItem {
  label: string;
  value?: string;
  imageUrls?: string[];
}

/** The answered questions in the order of the form, translated. "Other" is replaced by what the person typed. */
export function buildDetailsSummaryItems(
  forms: BookingForms,
  answers: readonly BookingFormAnswer[],
): DetailsSummaryItem[] {
  return questionsOf(forms).flatMap((question): DetailsSummaryItem | [] => {
    const [label, answer] = [translate(question.label), answerTo(question, answers)];
    if (!isAnswered(question, answer)) return [];
    if (kindOf(question) === 'picture') return { label, imageUrls: textsOf(answer) };
    const chosen = choicesOf(question, answer).map(([key, typed]) => {
      const option = question.data?.options?.find((one) => one.key === key);
      return typed && isOther(question, key) ? typed : translate(option?.label ?? key);
    });
    return { label, value: (chosen.length ? chosen : textsOf(answer)).join(', ') };
  });
}
