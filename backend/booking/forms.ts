/*
 * Builds a service's questions and turns a submitted form into the answers to store. `filledForm`
 * checks only the outer shape of the input, without knowing the service. `readAnswers` then walks
 * through the questions from `questionsFor`, looks up each answer by question id and checks it
 * against the type that `shapeOf` derives from that question.
 */
import { z } from 'zod';
import type { BookingFormInput } from '../../src/booking/services/booking-form-template.ts';
import { fail, id, text } from '../http.ts';
import type { FormAnswer } from '../records/form-answer.ts';
import { cleaning, type Service } from '../records/service.ts';

interface Question extends BookingFormInput {
  type: 'text' | 'text_area' | 'select' | 'multi_select' | 'file' | 'files';
  data: NonNullable<BookingFormInput['data']>;
}

/**
 * `shapeOf` compares only the keys, so the text under a chosen key, `other` included, need not
 * equal the option's `value`.
 */
const options = (labels: Record<string, string>) => ({
  options: [
    ...Object.entries(labels).map(([key, label]) => ({ key, label, value: label })),
    { key: 'other', label: 'Other', value: '' },
  ],
});

const description: Question = {
  id: 1,
  type: 'text_area',
  label: 'Describe the job',
  is_required: false,
  data: {},
};
const photos: Question = {
  id: 2,
  type: 'files',
  label: 'Photos of the job',
  is_required: false,
  data: { type: 'images' },
};

const plumbing = (service: Service): Question[] => [
  { id: 3, type: 'text', label: 'Which room is it in?', is_required: true, data: {} },
  {
    id: 4,
    type: 'select',
    label: 'What is the problem?',
    is_required: true,
    data: options({ leak: 'A leak', clog: 'A clog', no_hot_water: 'No hot water' }),
  },
  {
    id: 5,
    type: 'multi_select',
    label: 'What is affected?',
    is_required: false,
    data: options({ sink: 'Sink', toilet: 'Toilet', shower: 'Shower or tub' }),
  },
  description,
  {
    id: 6,
    type: 'file',
    label: 'Photo of the model label',
    is_required: service.key === 'plumbing.water_heater_repair',
    data: { type: 'image' },
  },
  photos,
];

/** What a pro wants to know before the job. A question has the same id in every form. */
export function questionsFor(service: Service): Question[] {
  // With no questions, `readAnswers` returns an empty list whatever was sent.
  if (service.category === cleaning) return [];
  return service.category.key === 'plumbing' ? plumbing(service) : [description, photos];
}

const choice = z.record(z.string(), text);
/**
 * The limit of 100 entries has to stand here, because `shapeOf` sets none for its arrays.
 */
const value = z.union([text, choice, z.array(z.union([text, choice])).max(100)]);
export const filledForm = z.object({ input_answers: z.array(z.object({ input_id: id, value })) });
type FilledForm = z.output<typeof filledForm>;

function shapeOf({ type, data }: Question): z.ZodType {
  // Exactly one known key may be chosen: `{ leak: 'A leak' }` passes, while `{}` and `{ leak: '…',
  // clog: '…' }` fail.
  const option = choice.refine((chosen) => {
    const [key, ...more] = Object.keys(chosen);
    return !more.length && data.options?.some((one) => one.key === key);
  });
  if (type === 'select') return option;
  if (type === 'multi_select') return z.array(option);
  return type === 'files' ? z.array(text) : text;
}

/**
 * `Object.keys` also works for arrays, so `[]` and `{}` both count as empty, as does a text of
 * spaces.
 */
const isEmpty = (answer: z.output<typeof value>): boolean =>
  typeof answer === 'string' ? !answer.trim() : !Object.keys(answer).length;

/** The answers as they are stored, each with its question. Answers to other forms' questions are dropped. */
export function readAnswers(service: Service, form: FilledForm | null | undefined): FormAnswer[] {
  return questionsFor(service).flatMap((question) => {
    const { id, type, label, is_required, data } = question;
    const value = form?.input_answers.find(({ input_id }) => input_id === id)?.value;
    // Comes before the check of the shape, so an empty text for an optional select is skipped
    // rather than refused.
    if (value === undefined || isEmpty(value))
      return is_required ? fail(422, `Please answer "${label}".`) : [];
    if (!shapeOf(question).safeParse(value).success) fail(422, `The answer to "${label}" is not valid.`);
    // Stores the label with the answer but leaves out the options.
    const template_input = {
      id,
      type: type === 'multi_select' ? ('multiselect' as const) : type,
      label,
      data: data.type ? { type: data.type } : {},
    };
    return [{ template_input, data: { value } }];
  });
}
