/**
 * The criteria as the text in which the account keeps them: ten sections joined by ";;", their entries by ",". An entry
 * is a word or a pair, "minRating(4.0)"; lists inside a pair are joined by "|".
 */
import {
  COMPLIANCE,
  type Criteria,
  type CriterionOption,
  DEFAULT_CRITERIA,
  EQUIPMENT,
  LANGUAGES,
  SOURCES,
  TIME_SLOTS,
} from './criteria';

const SECTION_SEPARATOR = ';;';

export const SECTIONS = [
  'requirements',
  'certifications',
  'sources',
  'template',
  'quality',
  'experience',
  'availability',
  'communication',
  'trustSafety',
  'advanced',
] as const;

type Section = (typeof SECTIONS)[number];
/** A section that was never stored is missing. */
export type SectionTexts = Partial<Record<Section, string>>;

// Not translated: a word of the format.
const BACKGROUND_CHECK = 'Background check';

export function writeCriteria(criteria: Criteria): string {
  const pairs = (...keys: (keyof Criteria)[]) => keys.map((key) => `${key}(${criteria[key] as string})`);
  const list = (key: 'timeSlots' | 'languages') => `${key}(${criteria[key].join('|')})`;
  const ticked = (options: CriterionOption[], values: readonly string[]) =>
    options
      .filter(({ value }) => values.includes(value))
      .map(({ value, hasDetails }) => [value, hasDetails ? harmless(criteria.details[value]) : '']);
  const equipment = ticked(EQUIPMENT, criteria.equipmentOptions).map(([value, details]) =>
    details ? `${value}:${details}` : value,
  );
  const compliance = ticked(COMPLIANCE, criteria.complianceOptions).map(([value, details]) =>
    details ? `${value}(${details})` : value,
  );

  const entries: Record<Section, unknown[]> = {
    requirements: [
      criteria.insurance && 'Insurance',
      criteria.backgroundCheck && `${BACKGROUND_CHECK}(${criteria.backgroundCheckType})`,
      criteria.equipment && `Equipment(${equipment.join('|')})`,
    ].filter(Boolean),
    certifications: [...compliance, ...pairs('nonCompliantHandling')],
    sources: among(SOURCES, criteria.sources),
    template: [criteria.budgetPreference],
    quality: pairs('minRating', 'minReviews'),
    experience: pairs('yearsExperience'),
    availability: [...pairs('sameDay', 'weekends', 'holidays'), list('timeSlots')],
    communication: [list('languages'), ...pairs('photoDocumentation', 'realTimeUpdates')],
    trustSafety: pairs('liabilityMinimum', 'workersComp'),
    advanced: [
      ...pairs('searchRadius', 'autoAccept'),
      `negativeKeywords(${harmless(criteria.negativeKeywords)})`,
    ],
  };
  return SECTIONS.map((section) => entries[section].join(',')).join(SECTION_SEPARATOR);
}

/** The format has no escape, so its own signs in a free text become blanks. */
function harmless(text = ''): string {
  return text.replace(/[,()|:]|;;/g, ' ');
}

/** If a section is missing, its criteria have their defaults. */
export function readCriteria(text: string): Criteria {
  const texts = text.split(SECTION_SEPARATOR);
  const sections: SectionTexts = Object.fromEntries(
    SECTIONS.map((section, index) => [section, texts[index]]),
  );
  return apply(sections, { ...DEFAULT_CRITERIA, ...(sections.sources === '' && { sources: [] }) });
}

/** Older versions kept each section under its own key. There, an empty list means that nothing is ticked. */
export function readLegacyCriteria(sections: SectionTexts): Criteria {
  return apply(sections, {
    ...DEFAULT_CRITERIA,
    ...(sections.certifications !== undefined && { complianceOptions: [] }),
    ...(sections.sources !== undefined && { sources: [] }),
  });
}

export function isStored(text: string | null | undefined): text is string {
  return !!text && text !== 'null';
}

function apply(sections: SectionTexts, start: Criteria): Criteria {
  return SECTIONS.reduce((criteria, section) => {
    const text = sections[section];
    if (!isStored(text)) return criteria;
    const read = READERS[section](text);
    return { ...criteria, ...read, details: { ...criteria.details, ...read.details } };
  }, start);
}

const READERS: Record<Section, (text: string) => Partial<Criteria>> = {
  requirements: readRequirements,
  certifications: readCertifications,
  sources: (text) => ({ sources: among(SOURCES, entriesOf(text)) }),
  template: (text) => (text === 'custom' ? {} : { budgetPreference: text }),
  quality: (text) => values(text, 'minRating', 'minReviews'),
  experience: (text) => values(text, 'yearsExperience'),
  availability: (text) => ({
    ...flags(text, 'sameDay', 'weekends', 'holidays'),
    timeSlots: among(TIME_SLOTS, valueOf(text, 'timeSlots')?.split('|')),
  }),
  communication: (text) => ({
    ...flags(text, 'photoDocumentation', 'realTimeUpdates'),
    languages: among(LANGUAGES, valueOf(text, 'languages')?.split('|')),
  }),
  trustSafety: (text) => ({ ...values(text, 'liabilityMinimum'), ...flags(text, 'workersComp') }),
  advanced: (text) => values(text, 'searchRadius', 'autoAccept', 'negativeKeywords'),
};

function readRequirements(text: string): Partial<Criteria> {
  const entry = (start: string) => entriesOf(text).find((line) => line.startsWith(start));
  const backgroundCheck = entry(BACKGROUND_CHECK);
  const equipment = entry('Equipment(');
  const options = (equipment?.split(/[()]/)[1] ?? '').split('|').map((piece) => piece.split(':'));
  return {
    insurance: !!entry('Insurance'),
    backgroundCheck: !!backgroundCheck,
    backgroundCheckType: backgroundCheck?.includes('custom') ? 'custom' : 'certification',
    equipment: !!equipment,
    ...tickedOptions('equipmentOptions', EQUIPMENT, ({ value }) => {
      const option = options.find(([name]) => name === value);
      return option && (option[1] ?? '');
    }),
  };
}

function readCertifications(text: string): Partial<Criteria> {
  const handling = valueOf(text, 'nonCompliantHandling');
  return {
    ...(handling && { nonCompliantHandling: handling }),
    // Not read as pairs, since one of the options has brackets of its own.
    ...tickedOptions('complianceOptions', COMPLIANCE, ({ value }) =>
      entriesOf(text)
        .find((entry) => entry === value || (entry.startsWith(`${value}(`) && entry.endsWith(')')))
        ?.slice(value.length + 1, -1),
    ),
  };
}

/** `detailsOf` returns undefined for an option that is not ticked. */
function tickedOptions(
  key: 'equipmentOptions' | 'complianceOptions',
  options: CriterionOption[],
  detailsOf: (option: CriterionOption) => string | undefined,
): Partial<Criteria> {
  const ticked = options.filter((option) => detailsOf(option) !== undefined);
  const described = ticked.filter((option) => option.hasDetails && detailsOf(option));
  return {
    [key]: ticked.map(({ value }) => value),
    details: Object.fromEntries(described.map((option) => [option.value, detailsOf(option)])),
  };
}

const entriesOf = (text: string) => text.split(',').map((entry) => entry.trim());

const among = (known: string[], chosen: readonly string[] = []) =>
  known.filter((option) => chosen.includes(option));

function valueOf(text: string, key: string): string | undefined {
  return entriesOf(text)
    .map((entry) => /^([^(]+)\(([^)]*)\)$/.exec(entry))
    .findLast((pair) => pair?.[1]?.trim() === key)?.[2];
}

/** The values of those keys that the section names. */
function values(text: string, ...keys: (keyof Criteria)[]): Partial<Criteria> {
  const named = keys.filter((key) => valueOf(text, key) !== undefined);
  return Object.fromEntries(named.map((key) => [key, valueOf(text, key)]));
}

/** A flag that the section does not name is off. */
function flags(text: string, ...keys: (keyof Criteria)[]): Partial<Criteria> {
  return Object.fromEntries(keys.map((key) => [key, valueOf(text, key) === 'true']));
}
