import { translate } from '~/core/translation/translation-service';
import type { ProPriorityEntry } from '~/models/pro-priority-list';
import { escapeHtml } from '~/ui-kit/elements/text/escape-html';
import { type GroupedPriorityList, type PriorityCard, entriesOf, isPro } from './priority-list';

/** Says to whom the list's job requests go. Markup: the names are bold, and escaped. */
export function updatePriorityListSentence({ favorited }: GroupedPriorityList): string {
  if (!favorited.length) return translate("Pros that you've added or had jobs with will appear here.");
  const pros = favorited
    .map(namesOf)
    .reduce((first, next) => translate('{first}, then {next}', { first, next }));
  return translate('VESK will send job requests to {pros}.', { pros });
}

const namesOf = (card: PriorityCard): string =>
  entriesOf(card)
    .map(nameOf)
    .reduce((first, next) => translate('{first} and {next}', { first, next }));

function nameOf(entry: ProPriorityEntry): string {
  const name = escapeHtml(
    isPro(entry) ? entry.object.first_name || entry.object.name || '?' : translate('new pros'),
  );
  return entry.ignore_homekeeper_availability
    ? `<strong class="auto-assign-pro">${name}</strong>`
    : `<strong>${name}</strong>`;
}
