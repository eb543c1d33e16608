import { translate } from '~/core/translation/translation-service';

/** The `Handover` key by which the second page tells the first that the complaint has been sent. */
export const NEEDS_WORK_SENT = 'needs-work-what-happened';

/** The labels by their answer keys, in the order of the questions. */
export const getWhatHappenedQuestions = (name: string) => ({
  'what_happened.didnt_finish': translate('{name} didn’t finish To Dos', { name }),
  'what_happened.bad_ability': translate('{name} had poor abilities', { name }),
  'what_happened.bad_supplies': translate('{name} didn’t have good supplies', { name }),
  'what_happened.bad_attitude': translate('{name} was unprofessional', { name }),
  'what_happened.serious_issue': translate('Other safety issue'),
});

export const ARRIVED_AT = 'didnt_finish.didnt_stay.arrived_at';
export const LEFT_AT = 'didnt_finish.didnt_stay.left_at';

export const MAIN_REASONS = [
  { value: 'didnt_finish.cleaned_slowly', viewValue: 'Worked too slowly' },
  { value: 'didnt_finish.didnt_follow', viewValue: "Didn't follow my To Dos" },
  { value: 'didnt_finish.needed_more_time', viewValue: 'Needed more time for the job' },
  { value: ARRIVED_AT, viewValue: "Didn't stay the full duration" },
];

export const MISSING_SUPPLIES = [
  { key: 'bad_supplies.vacuum', label: 'Vacuum' },
  { key: 'bad_supplies.mop', label: 'Mop' },
  { key: 'bad_supplies.towels_and_sponges', label: 'Towels & Sponges' },
  { key: 'bad_supplies.apc', label: 'All Purpose Cleaner' },
  { key: 'bad_supplies.glass_cleaner', label: 'Glass Cleaner' },
  { key: 'bad_supplies.toilet_shower_cleaner', label: 'Toilet & Shower Cleaner' },
];

export const BAD_SUPPLIES = [
  { key: 'bad_supplies.not_strong_enough', label: 'Not Strong Enough' },
  { key: 'bad_supplies.dirty_smelled_bad', label: 'Dirty or Smelled Bad' },
  { key: 'bad_supplies.not_green', label: 'Weren’t Green' },
];

export const BAD_ATTITUDES = [
  { key: 'bad_attitude.refused_to_listen', label: 'Refused to listen' },
  { key: 'bad_attitude.negative_vibe', label: 'Negative or complaining attitude' },
  { key: 'bad_attitude.unprofessional_clothing', label: 'Unprofessional' },
  { key: 'bad_attitude.distracted_on_phone', label: 'Distracted on phone' },
  { key: 'bad_attitude.talked_too_much', label: 'Talked too much' },
  { key: 'bad_attitude.didnt_try_hard', label: 'Didn’t try hard' },
  { key: 'bad_attitude.bad_hygiene', label: 'Had bad hygiene' },
];

/** The meaning of one to five stars. */
export const STAR_MESSAGES = [
  'Worst job ever',
  'Very bad - Definitely don’t want them again',
  'Not great - I’d prefer a different pro',
  'Ok - I think they could get it next time',
  'Good but missed the mark on some To Dos',
];

export const BLOCK_OPTIONS = [
  { value: false, viewValue: 'Yes, I think they can get it next time' },
  { value: true, viewValue: 'No, I don’t want them again' },
];

/** All keys that the second page sends, with null if there is no answer. */
export const NEEDS_WORK_ANSWER_KEYS = [
  ...MAIN_REASONS.map(({ value }) => value),
  LEFT_AT,
  'bad_ability.star_rating',
  ...[...MISSING_SUPPLIES, ...BAD_SUPPLIES, ...BAD_ATTITUDES].map(({ key }) => key),
  'blacklist_hk',
  'constructive_feedback',
  'serious_issue',
  'disputed',
];
