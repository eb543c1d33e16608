import { truncateText } from '~/core/format/truncate-text';
import { translate } from '~/core/translation/translation-service';
import type { ToDoOption } from '~/models/job-to-do-room';
import type { ToDo } from '~/models/to-do-card';
import { textOfMarkdown } from '~/ui-kit/layout/markdown/parse-markdown';
import { choicesOf } from '../shared/job-to-dos';

const NOTE_LENGTH = 60;
const NAMED_FIELDS = 2;

export interface Preview {
  kind: 'note' | 'item' | 'fields' | 'photos';
  text: string;
}

/** The small lines below a to-do's title. */
export function previewsOf({ note, room_object, options, photo_notes }: ToDo): Preview[] {
  const n = photo_notes?.length ?? 0;
  const previews: Preview[] = [
    { kind: 'note', text: truncateText(textOfMarkdown(note), NOTE_LENGTH) },
    {
      kind: 'item',
      text: room_object?.name ? translate('Inventory: {name}', { name: room_object.name }) : '',
    },
    { kind: 'fields', text: getCustomFieldsSummary(options ?? []) },
    { kind: 'photos', text: n ? translate(n > 1 ? '{n} photos' : '{n} photo', { n }) : '' },
  ];
  return previews.filter(({ text }) => text);
}

function getCustomFieldsSummary(options: readonly ToDoOption[]): string {
  const named = options.slice(0, NAMED_FIELDS).map(describe).join(', ');
  const n = options.length - NAMED_FIELDS;
  return n > 0 ? `${named} ${translate('+{n} more', { n })}` : named;
}

function describe(option: ToDoOption): string {
  const choices = choicesOf(option).filter(Boolean);
  const label = option.notes || translate('Custom field');
  const type = option.name ? ` - ${translate(option.name)}` : '';
  return label + type + (choices.length ? ` (${choices.join(', ')})` : '');
}
