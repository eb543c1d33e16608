import { currentTime } from '~/core/format/current-time';
import { translate } from '~/core/translation/translation-service';
import type { IssueReport, IssueReportActivity } from '~/models/issue-report';
import { escapeHtml } from '~/ui-kit/elements/text/escape-html';
import { TimeAgoPipe } from '~/ui-kit/layout/pipes/time-ago-pipe';
import { type ActivityWording, actorName, getActivityDescription } from '../activity-text';
import { momentText } from '../shared/task-words';
import { photoAddress } from '../task-photo-upload';

/** The names of the records that a feed mentions, as far as the page knows them. */
export type Names = Record<
  'property' | 'type' | 'Booking' | 'RoomObject' | 'CustomerMember',
  (id: number) => string | null | undefined
>;

export interface FeedEntry {
  id: number;
  userName: string;
  /** Markup: every value in it is escaped. */
  description: string;
  isComment: boolean;
  mayDelete: boolean;
  time: string;
  /** The date, if `time` says how long ago it was. */
  tooltip: string | null;
  photo?: string;
}

const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;
const timeAgo = new TimeAgoPipe();

export function parseActivities(task: IssueReport, names: Names, viewerId: number | undefined): FeedEntry[] {
  const wording = feedWording(names);
  return (task.activities ?? []).map((activity) => {
    const { id, activity_type, by_user, created_at } = activity;
    const isComment = activity_type === 'comment';
    const createdAt = momentText(created_at, 'local');
    const age = currentTime() - Date.parse(created_at);
    const relative = age < MINUTE ? translate('just now') : timeAgo.transform(created_at);
    return {
      id,
      userName: actorName(activity),
      description: getActivityDescription(activity, wording),
      isComment,
      mayDelete: isComment && !!by_user && by_user.id === task.reporter_id && by_user.id === viewerId,
      ...(age < DAY ? { time: relative, tooltip: createdAt } : { time: createdAt, tooltip: null }),
      photo: getPhotoFromActivity(activity, task),
    };
  });
}

function getPhotoFromActivity({ activity_type, data }: IssueReportActivity, task: IssueReport) {
  if (activity_type !== 'create_file') return undefined;
  const id = data?.file_id ?? data?.photo_id ?? data?.issue_report_photo_id ?? data?.attachable_id;
  const photo = task.issue_report_photos?.find((photo) => photo.id === id);
  return photo && photoAddress(photo);
}

const bold = (text: string): string => `<b>${escapeHtml(text)}</b>`;

function feedWording(names: Names): ActivityWording {
  return {
    say: (sentence, values) =>
      translate(
        sentence,
        Object.fromEntries(
          Object.entries(values).map(([place, text]) => [
            place,
            bold(place === 'field' ? translate(text) : text),
          ]),
        ),
      ),
    quote: escapeHtml,
    archived: '{name} archived the maintenance task at {time}',
    unarchived: '{name} unarchived the maintenance task at {time}',
    propertyName: (id) => names.property(id) ?? '',
    urgencyName: (urgency) => translate(urgency),
    typeName: (id) => names.type(id) ?? '',
    deed(activity, name) {
      const sentence = DEEDS.get(activity.activity_type);
      return (
        sentence && translate(sentence, { name: bold(name), thing: getAttachmentTypeName(activity, names) })
      );
    },
  };
}

const DEEDS = new Map([
  ['create_file', '{name} uploaded a photo'],
  ['delete_file', '{name} deleted a photo'],
  ['create_attachment', '{name} added {thing}'],
  ['delete_attachment', '{name} removed {thing}'],
]);

// Not translated: these English words are shown in every language.
const THINGS = {
  Booking: { named: 'job', unknown: 'a job' },
  RoomObject: { named: 'asset', unknown: 'an asset' },
  CustomerMember: { named: 'team member', unknown: 'a team member' },
};

function getAttachmentTypeName({ data }: IssueReportActivity, names: Names): string {
  const { attachable_type = '', attachable_id: id } = data ?? {};
  // Not translated: see `THINGS`.
  if (!id || !Object.hasOwn(THINGS, attachable_type)) return 'an attachment';
  const type = attachable_type as keyof typeof THINGS;
  const name = names[type](id);
  return name ? `${THINGS[type].named} ${bold(name)}` : THINGS[type].unknown;
}
