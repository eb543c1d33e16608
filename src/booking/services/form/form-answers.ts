import type { BookingFormInput, BookingFormTemplate } from '../booking-form-template';
import type { BookingFormAnswer, BookingFormAnswers } from '../booking-payloads';

export type AnswerValue = BookingFormAnswer['value'];
export type BookingForms = readonly BookingFormTemplate[] | null | undefined;
export type QuestionKind = 'text' | 'text_area' | 'select' | 'multi_select' | 'picture';

/** The needed parts of an answer that the back end keeps with a job or a request. */
export interface EarlierAnswer {
  template_input?: { id?: number | null } | null;
  data?: { value?: unknown } | null;
  /** The text for "Other", if `value` doesn't contain it. */
  additional_text?: string | null;
}

/** The key of a chosen option with its value, or with the text for "Other". */
export type Choice = [key: string, text: string];

/** Null for a question that this application can't ask. */
export function kindOf({ type, data }: BookingFormInput): QuestionKind | null {
  if (data?.type === 'image' || data?.type === 'images') return 'picture';
  if (type === 'multiselect') return 'multi_select';
  return type === 'text' || type === 'text_area' || type === 'select' || type === 'multi_select'
    ? type
    : null;
}

/** The questions of a service: those of its first form. */
export function questionsOf(forms: BookingForms): BookingFormInput[] {
  return forms?.[0]?.inputs.filter((question) => question.id && kindOf(question)) ?? [];
}

export function answerTo(
  question: BookingFormInput,
  answers: readonly BookingFormAnswer[],
): AnswerValue | undefined {
  return answers.find(({ input_id }) => input_id === question.id)?.value;
}

/** The texts in an answer, or the addresses of its pictures. */
export function textsOf(value: unknown): string[] {
  return [value]
    .flat()
    .filter((item) => typeof item === 'string')
    .filter((text) => text.trim());
}

/** The chosen options of an answer, in the order of choosing. A key without a text counts, too. */
export function choicesOf(question: BookingFormInput, value: unknown): Choice[] {
  return [value].flat().flatMap((item): Choice[] => {
    const [key, text] = typeof item === 'object' && item ? (Object.entries(item)[0] ?? []) : [item];
    const option = question.data?.options?.find((one) => one.key === key);
    return option ? [[option.key, option.value || (typeof text === 'string' ? text : '')]] : [];
  });
}

export function isOther(question: BookingFormInput, key: string): boolean {
  return !!question.data?.options?.some((option) => option.key === key && !option.value);
}

export function valueOfChoices(question: BookingFormInput, choices: Choice[]): AnswerValue {
  const chosen = choices.map(([key, text]) => ({ [key]: text }));
  return kindOf(question) === 'select' ? (chosen[0] ?? '') : chosen;
}

export function valueOfPictures({ type }: BookingFormInput, addresses: string[]): AnswerValue {
  return type === 'files' ? addresses : (addresses.at(-1) ?? '');
}

export function isAnswered(question: BookingFormInput, value: unknown): boolean {
  return (hasOptions(question) ? choicesOf(question, value) : textsOf(value)).length > 0;
}

/**
 * The answers that a form shows: those stored with the moved job, replaced by the person's own. If the person has
 * emptied an answer, the stored one doesn't return. Own answers to the questions of other services are kept.
 */
export function mergeFormData(
  forms: BookingForms,
  stored: readonly EarlierAnswer[] | null | undefined,
  own: readonly BookingFormAnswer[] | null | undefined,
): BookingFormAnswer[] {
  const earlier = questionsOf(forms).flatMap((question) => {
    const answer = stored?.find(({ template_input }) => template_input?.id === question.id);
    if (!answer || answerTo(question, own ?? []) !== undefined) return [];
    return { input_id: question.id, value: readValue(question, answer.data?.value, answer.additional_text) };
  });
  return [...earlier, ...(own ?? [])];
}

/**
 * Whether every required question is answered, and every chosen "Other" has a text. True for a service without a form.
 */
export function isFormValid(forms: BookingForms, answers: readonly BookingFormAnswer[]): boolean {
  return questionsOf(forms).every((question) => {
    const value = answerTo(question, answers);
    if (!isAnswered(question, value)) return !question.is_required;
    return choicesOf(question, value).every(([, text]) => text.trim());
  });
}

/** The answers that are sent as `booking_form`, in the order of the questions, but those with check boxes last. */
export function buildBookingFormData(
  forms: BookingForms,
  answers: readonly BookingFormAnswer[],
): BookingFormAnswers {
  const comesLast = (question: BookingFormInput) => Number(kindOf(question) === 'multi_select');
  const input_answers = questionsOf(forms)
    .filter((question) => isAnswered(question, answerTo(question, answers)))
    .sort((a, b) => comesLast(a) - comesLast(b))
    .map((question) => ({ input_id: question.id, value: readValue(question, answerTo(question, answers)) }));
  return { input_answers };
}

function hasOptions(question: BookingFormInput): boolean {
  return kindOf(question) === 'select' || kindOf(question) === 'multi_select';
}

/** The value in the format that its question needs. */
function readValue(question: BookingFormInput, value: unknown, otherText?: string | null): AnswerValue {
  if (kindOf(question) === 'picture') return valueOfPictures(question, textsOf(value));
  if (!hasOptions(question)) return textsOf(value)[0] ?? '';
  const choices = choicesOf(question, value).map(([key, text]): Choice => [
    key,
    otherText && isOther(question, key) ? otherText : text,
  ]);
  return valueOfChoices(question, choices);
}
