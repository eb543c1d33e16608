/*
 * Answers prompts by fixed rules. The required properties of the response schema choose the
 * answering function, which cuts what it needs out of the prompt and often compares texts as sets
 * of shortened words. The layout of the prompts therefore matters: a changed label, indent or list
 * line changes the answer or ends in a 422. The action plan for an issue takes no prompt and is
 * built from the record alone.
 */
import { DateTime } from 'luxon';
import { z } from 'zod';
import type { ConciergeActionSuggestion } from '../../src/models/concierge-item.ts';
import { fail } from '../http.ts';
import { issueReportTypes, type IssueReport } from '../records/issue-report.ts';

// Replaces the platform's language model. It understands nothing: answers are fixed texts and words from the prompt.

export const standInNote = 'The local stand-in is a few rules and no language model.';

export interface Question {
  systemPrompt: string;
  prompt: string;
  responseSchema: { required: string[] };
}

/** The keys are the schemas' required properties, in alphabetical order. */
const answers = new Map<string, (question: Question) => object>([
  ['subject', subject],
  ['category_id', category],
  ['questions', clarifyingQuestions],
  ['enabledTriggers,globalInstructions', agentConfiguration],
  ['hasSuggestion,suggestion', workflowReview],
]);

export function suggest(question: Question): object {
  // Sorting makes the order in the schema irrelevant: "suggestion" and "hasSuggestion" give the
  // key "hasSuggestion,suggestion".
  const answer = answers.get(question.responseSchema.required.toSorted().join());
  return answer ? answer(question) : fail(422, 'The local language model does not know this schema.');
}

function subject({ prompt }: Question) {
  // Takes at most eight words. The subject is then cut to 100 characters and loses one closing
  // punctuation mark. A blank prompt gives an empty subject.
  const words = prompt.trim().split(/\s+/).slice(0, 8);
  return {
    subject: words
      .join(' ')
      .slice(0, 100)
      .replace(/[.,:;]$/, ''),
  };
}

function category({ prompt }: Question) {
  const [asset = ''] = prompt.split('\n');
  // The asset must be on the first line. Its label and the placeholder are removed so that their
  // words match no category.
  const wanted = wordsOf(asset.replace(/^Asset: /, '').replace('(no description)', ''));
  const ranked = listIn(prompt, z.object({ id: z.number(), name: z.string() }))
    .map((category) => {
      const words = wordsOf(category.name);
      // The size breaks ties in favour of the shorter name. For "Water heater", both "Water
      // softeners" and "Heaters" share one word, and "Heaters" wins with one word against two.
      return { ...category, shared: sharedWords(words, wanted), size: words.size };
    })
    .sort((a, b) => b.shared - a.shared || a.size - b.size);
  // Without any shared word, the choice falls to "Other", then to the first category in the list.
  // Only an empty list leaves nothing.
  const best =
    ranked.find(({ shared }) => shared) ?? ranked.find(({ name }) => name === 'Other') ?? ranked[0];
  return { category_id: best?.id ?? fail(422, 'The prompt names no categories.') };
}

function clarifyingQuestions() {
  return {
    questions: [
      'When should the agent act: every hour, day, week or month, or when something happens?',
      'What should it never do without asking you?',
      `Is there anything else it should know? (${standInNote} Your sentences become the instructions.)`,
    ],
  };
}

function agentConfiguration({ systemPrompt, prompt }: Question) {
  const said = prompt.replace(/^User's responses:\n/, '');
  const words = wordsOf(said);
  const triggers = listIn(systemPrompt, z.object({ key: z.string(), title: z.string() }));
  return {
    enabledTriggers: triggers.map(({ key, title }) => {
      const needed = wordsOf(title);
      // More than half of the title's words must occur in the answers: one of one is enough, one
      // of two is not. A title of filler words alone stays disabled, as 0 is not more than 0.
      return { key, enabled: sharedWords(needed, words) > needed.size / 2 };
    }),
    globalInstructions: said
      .split(/(?<=[.!?])\s+|\n+/)
      .map((sentence) => sentence.trim())
      .filter(Boolean)
      .join('\n'),
  };
}

/** Finds fields with text for a person. Other fields, such as a unit or an id, may be short. */
const textField = /^ {3}([\w ]*(?:Body|Message|Instructions?|Description|Text|Content|Notes?)): (.*)$/gm;

function workflowReview({ prompt }: Question) {
  // Splits before each numbered action that follows a blank line. The piece at index 0 is whatever
  // precedes the first split, and gets no advice.
  const advice = prompt.split(/\n\n(?=\d+\. )/).flatMap((action, index) => {
    // Finds only the first field with fewer than four words, so an action gets one piece of advice
    // at most. Tags don't count as words, an empty field counts as short, and text with "{{" is
    // passed over because its final length is unknown.
    const short = [...action.matchAll(textField)].find(
      ([, , text = '']) =>
        !text.includes('{{') &&
        text
          .replace(/<[^<>]*>/g, ' ')
          .trim()
          .split(/\s+/).length < 4,
    );
    const [name] = action.split('\n');
    return index && short
      ? `**${name}**: "${short[1]}" is very short. Say what is to be done, where, and by when.`
      : [];
  });
  return { hasSuggestion: advice.length > 0, suggestion: advice.join('\n') };
}

const work: Record<string, [title: string, description: string]> = {
  damage: ['Get a repair quote', 'Ask a pro for photos of the damage and a price for the repair.'],
  low_inventory: ['Order supplies', 'Order what runs low and have it delivered to the property.'],
  pest_report: ['Book pest control', 'Find a pest control pro and agree on the earliest visit.'],
  utility_issue: [
    'Call the utility',
    'Ask the provider about an outage, and book a technician if there is none.',
  ],
};
const otherWork = ['Find a pro', 'Find a pro who can do this, and agree on a time and a price.'] as const;
const daysUntilCheck = { emergency: 1, high: 2, normal: 7, low: 14 };

/** The steps with which the concierge would deal with a maintenance task. */
export function actionPlanFor({
  title,
  urgency,
  issue_report_type_id,
}: IssueReport): ConciergeActionSuggestion[] {
  const kind = issueReportTypes.find(({ id }) => id === issue_report_type_id)?.name ?? '';
  // An unknown report type gives an empty name, which has no entry in the table, so the general
  // step applies.
  const [step, description] = work[kind] ?? otherWork;
  const about = (words: string) => (title ? `${words}: ${title}` : words);
  const makeSafe = {
    title: about('Prevent further harm'),
    description: 'Reach whoever is at the property, and tell them what to switch off or keep away from.',
    scheduled: 'Immediate',
  };
  // An emergency gets three steps, beginning with the one that prevents harm; other urgencies get
  // two.
  return [
    ...(urgency === 'emergency' ? [makeSafe] : []),
    { title: about(step), description, scheduled: 'Immediate' },
    {
      title: about('Check that it is done'),
      description: `Ask for a photo of the result, and report back. (${standInNote})`,
      scheduled: DateTime.now().plus({ days: daysUntilCheck[urgency] }).toISODate(),
    },
  ];
}

const fillers = new Set(
  'a an and are be each every for have in is of on or should soon the to with'.split(' '),
);
/**
 * These words don't reduce to their noun by losing an ending, so they are mapped: "daily" and
 * "days" both become "day".
 */
const sameWords = new Map(Object.entries({ hourly: 'hour', daily: 'day', weekly: 'week', monthly: 'month' }));

/** The meaningful words of a text, without their endings. */
function wordsOf(text: string): Set<string> {
  // Takes runs of letters in any script, so digits and punctuation separate words. One ending is
  // removed if at least three characters remain before it: "cleaning" becomes "clean", but "gas"
  // stays.
  const words = text.toLowerCase().match(/\p{L}+/gu) ?? [];
  return new Set(
    words
      .filter((word) => !fillers.has(word))
      .map((word) => sameWords.get(word) ?? word.replace(/(?<=...)(s|ed|ing)$/, '')),
  );
}

const sharedWords = (some: Set<string>, others: Set<string>): number =>
  [...some].filter((word) => others.has(word)).length;

/** The list that a prompt contains as JSON on a line of its own. */
function listIn<Item extends z.ZodType>(prompt: string, item: Item): z.output<Item>[] {
  try {
    // The last line that starts with "[" counts. If there is none, the empty text fails to parse,
    // and ends in the same 422 as broken JSON or items of the wrong shape.
    return z.array(item).parse(JSON.parse(prompt.split('\n').findLast((line) => line.startsWith('[')) ?? ''));
  } catch {
    return fail(422, 'The prompt does not hold the list to choose from.');
  }
}
