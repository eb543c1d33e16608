import { translate } from '~/core/translation/translation-service';
import type { ToDoCard } from '~/models/to-do-card';
import type { RemoteInspectionState } from '~/models/to-do-list';

export type InspectionMedia = 'photos' | 'videos';
export type InspectionTime = 'before_and_after' | 'before' | 'after';

export interface InspectionChoices {
  media: InspectionMedia;
  time: InspectionTime;
}

/** The state to store; null stands for no inspection. */
export function inspectionState(choices: InspectionChoices | null): RemoteInspectionState {
  if (!choices) return 'inactive';
  const media = choices.media === 'photos' ? 'photo' : 'video';
  return choices.time === 'before_and_after' ? media : `${choices.time}_${media}_only`;
}

/** Null if the inspection is off. */
export function inspectionChoices(state: string | null | undefined): InspectionChoices | null {
  if (!state || state === 'inactive') return null;
  const [, time = 'before_and_after'] = /^(before|after)_.*_only$/.exec(state) ?? [];
  return { media: state.includes('video') ? 'videos' : 'photos', time: time as InspectionTime };
}

const STATUS = new Map<unknown, string>([
  ['photo', 'Before & After Photos'],
  ['video', 'Before & After Videos'],
  ['before_photo_only', 'Before Photos'],
  ['after_photo_only', 'After Photos'],
  ['before_video_only', 'Before Videos'],
  ['after_video_only', 'After Videos'],
  ['inactive', 'No Inspection'],
]);

export const isKnownInspection = (state: string | null | undefined): boolean => STATUS.has(state);

export const getRemoteInspectionStatus = (state: string | null | undefined): string =>
  translate(STATUS.get(state) ?? 'OFF');

/** The videos that a list's to-dos ask for, in English; null for none. */
export function getVideoInspectionSettings(cards: readonly ToDoCard[]): string | null {
  const types = new Set(cards.flatMap(({ tasks }) => tasks.map(({ task_type }) => task_type)));
  if (!types.has('take_after_video')) return types.has('take_before_video') ? 'Before Videos' : null;
  return types.has('take_before_video') ? 'Before & After Videos' : 'After Videos';
}
