import type { ClientSettings } from '~/models/client-settings';
import type { SelectItem } from '~/models/select-item';

/** What a new pro must bring. The last ten criteria have no control, and are kept as they were read. */
export interface Criteria {
  insurance: boolean;
  backgroundCheck: boolean;
  backgroundCheckType: string;
  equipment: boolean;
  equipmentOptions: readonly string[];
  complianceOptions: readonly string[];
  /** The free texts of equipment and compliance options, by the option's value. */
  details: Readonly<Partial<Record<string, string>>>;
  nonCompliantHandling: string;
  sources: readonly string[];
  budgetPreference: string;
  minRating: string;
  minReviews: string;
  yearsExperience: string;
  liabilityMinimum: string;
  workersComp: boolean;

  sameDay: boolean;
  weekends: boolean;
  holidays: boolean;
  timeSlots: readonly string[];
  languages: readonly string[];
  photoDocumentation: boolean;
  realTimeUpdates: boolean;
  searchRadius: string;
  autoAccept: string;
  negativeKeywords: string;
}

/** A check box. With details, it asks for a free text while it is ticked. */
export interface CriterionOption extends SelectItem<string> {
  hasDetails?: boolean;
}

export const choices = <T extends string>(...pairs: [value: T, label: string][]): SelectItem<T>[] =>
  pairs.map(([value, viewValue]) => ({ value, viewValue }));

export const BUDGETS = choices(
  ['budget', 'Budget Conscious - Affordable pros, flexible requirements'],
  ['market', 'Market Rate - Balanced quality and value'],
  ['premium', 'Premium - Top-tier pros, best quality'],
);
export const RATINGS = choices(
  ['any', 'Any Rating'],
  ['3.0', '3.0+ Stars'],
  ['3.5', '3.5+ Stars'],
  ['4.0', '4.0+ Stars'],
  ['4.5', '4.5+ Stars'],
);
export const REVIEW_COUNTS = choices(
  ['any', 'Any'],
  ['1', '1+ Reviews'],
  ['5', '5+ Reviews'],
  ['10', '10+ Reviews'],
  ['25', '25+ Reviews'],
  ['50', '50+ Reviews'],
);
export const YEARS = choices(['any', 'Any'], ['1', '1+ Years'], ['2', '2+ Years'], ['5', '5+ Years']);
export const BACKGROUND_CHECKS = choices(
  ['certification', 'Background Check Certification'],
  ['custom', 'Custom Background Check'],
);
export const LIABILITIES = choices(
  ['any', 'Any'],
  ['500000', '$500K Minimum'],
  ['1000000', '$1M Minimum'],
  ['2000000', '$2M Minimum'],
);
export const HANDLINGS = choices(
  ['remove', 'Remove non-compliant pros automatically'],
  ['flag', 'Flag non-compliant pros for review'],
  ['none', 'Take no action'],
);

export const SOURCES = ['Google', 'Yelp', 'Thumbtack', 'Angi', 'HomeAdvisor', 'Nextdoor', 'Facebook', 'VESK'];
export const TIME_SLOTS = ['morning', 'afternoon', 'evening'];
export const LANGUAGES = ['english', 'spanish'];

export const EQUIPMENT: CriterionOption[] = [
  { value: 'ecoFriendly', viewValue: 'Eco-Friendly' },
  { value: 'equipmentCertification', viewValue: 'Equipment Certification' },
  { value: 'equipmentOther', viewValue: 'Other', hasDetails: true },
];

export const COMPLIANCE: CriterionOption[] = [
  { viewValue: 'Training/Certification', hasDetails: true },
  { viewValue: 'Document signing (e.g. NDA)', hasDetails: true },
  { viewValue: 'Licenses', hasDetails: true },
  { viewValue: 'Language', hasDetails: true },
  { viewValue: 'Identification Certification' },
  { viewValue: 'Quality Certification' },
  { viewValue: 'Reliability Certification' },
  { viewValue: 'Other', hasDetails: true },
].map((option) => ({ ...option, value: option.viewValue }));

export const DEFAULT_CRITERIA: Criteria = {
  insurance: false,
  backgroundCheck: false,
  backgroundCheckType: 'certification',
  equipment: false,
  equipmentOptions: [],
  complianceOptions: ['Quality Certification', 'Reliability Certification'],
  details: {},
  nonCompliantHandling: 'remove',
  sources: SOURCES,
  budgetPreference: 'market',
  minRating: '4.0',
  minReviews: '10',
  yearsExperience: '2',
  liabilityMinimum: 'any',
  workersComp: false,
  sameDay: false,
  weekends: true,
  holidays: false,
  timeSlots: ['morning', 'afternoon'],
  languages: ['english'],
  photoDocumentation: false,
  realTimeUpdates: false,
  searchRadius: 'any',
  autoAccept: 'manual',
  negativeKeywords: '',
};

export type Gender = ClientSettings['homekeeper_preferences']['gender'];

export const GENDERS = choices<Gender>(
  ['any', 'Best Available'],
  ['male', 'Male Only'],
  ['female', 'Female Only'],
);
