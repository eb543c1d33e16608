import { SUGGESTION_PILLS } from './suggestion-pills';

export interface SuggestionPhrase {
  /** With a capital first letter. */
  text: string;
  category: string;
  icon: string;
  rentalOnly?: boolean;
}

export interface SuggestionServiceType {
  name: string;
  /** What follows "Book ". */
  bookLabel?: string;
  /** What follows "Schedule ". */
  scheduleLabel: string;
  category: string;
  icon: string;
}

// Not translated: the type-ahead speaks English only.
const SERVICE_NAMES = [
  'cleaning',
  'deep cleaning',
  'handyman',
  'plumbing',
  'HVAC service',
  'electrical work',
  'lawn care',
  'pest control',
  'painting',
  'carpet cleaning',
  'window cleaning',
  'upholstery cleaning',
  'pressure washing',
  'pool maintenance',
  'gutter cleaning',
  'appliance repair',
  'locksmith',
  'roofing repair',
  'flooring work',
  'fence repair',
  'drywall repair',
  'tree service',
  'snow removal',
  'chimney cleaning',
  'air duct cleaning',
  'large item pickup',
  'deck staining',
  'mold remediation',
  'garage door repair',
  'dryer vent cleaning',
  'concrete repair',
  'door repair',
  'caulking and sealing',
  'water heater service',
  'garbage disposal repair',
  'smoke detector service',
  'thermostat installation',
  'ceiling fan installation',
  'light fixture installation',
  'furniture assembly',
  'TV mounting',
  'shelving installation',
  'irrigation service',
  'septic service',
  'sump pump service',
  'tile and grout cleaning',
  'garage cleaning',
  'attic insulation',
  'weatherproofing',
];

// Not translated: the type-ahead speaks English only.
const BOOK_LABELS: Record<string, string | undefined> = {
  cleaning: 'a cleaning',
  'deep cleaning': 'a deep cleaning',
  handyman: 'a handyman',
  plumbing: 'a plumber',
  'HVAC service': 'an HVAC technician',
  'electrical work': 'an electrician',
  'lawn care': 'a lawn service',
  'pest control': 'a pest control service',
  painting: 'a painter',
  'carpet cleaning': 'a carpet cleaner',
  'window cleaning': 'a window cleaner',
  'pressure washing': 'a pressure washer',
  locksmith: 'a locksmith',
};

/** If two services match equally well, the one that stands first here is shown first. */
export const SUGGESTION_SERVICE_TYPES: readonly SuggestionServiceType[] = SERVICE_NAMES.map((name, rank) => {
  const isCleaning = rank < 2;
  return {
    name,
    bookLabel: BOOK_LABELS[name],
    scheduleLabel: isCleaning ? `a ${name}` : name,
    category: isCleaning ? 'cleaning' : 'maintenance',
    icon: isCleaning ? 'cleaning_services' : 'build',
  };
});

// Not translated: the type-ahead speaks English only.
export const SUGGESTION_PHRASES: readonly SuggestionPhrase[] = [
  ...SUGGESTION_PILLS,
  { text: 'Order supplies', category: 'inventory', icon: 'inventory_2' },
  { text: 'Check availability', category: 'scheduling', icon: 'calendar_today' },
  { text: 'How does billing work?', category: 'billing', icon: 'help_outline' },
  { text: 'What bills are unpaid?', category: 'billing', icon: 'help_outline' },
  { text: 'When is my next job?', category: 'scheduling', icon: 'help_outline' },
  { text: 'Who are my pros?', category: 'pros', icon: 'help_outline' },
];

export const STARTER_PHRASES: readonly string[] = [
  'i would like to',
  "i'd like to",
  'i would love to',
  "i'd love to",
  'can you help me to',
  'can you help me',
  'could you please',
  'could you help me to',
  'could you',
  'please help me to',
  'please help me',
  'how can i',
  'how do i',
  'how do i go about',
  "what's the best way to",
  'what is the best way to',
  'is there a way to',
  'show me how to',
  'help me to',
  'help me',
  'i want to',
  'i need to',
  "i'm looking to",
  'i am looking to',
  "i'm trying to",
  'i am trying to',
  "i'm hoping to",
  'i am hoping to',
  'i was hoping to',
  "i'm interested in",
  'i am interested in',
  'can i',
  'can you',
  'please',
  'i want',
  'i need',
  'let me',
];

export const STARTER_PHRASES_DISPLAY: ReadonlyMap<string, string> = new Map(
  STARTER_PHRASES.map((opener) => [opener, opener.replace(/^.|\bi\b/g, (letter) => letter.toUpperCase())]),
);

export const QUESTION_STARTERS: ReadonlySet<string> = new Set(['how', 'what', 'where', 'when', 'why', 'who']);

export const BOOKING_CATEGORIES: ReadonlySet<string> = new Set(['cleaning', 'maintenance', 'scheduling']);

export const POPULAR_DEFAULTS: ReadonlySet<string> = new Set([
  'schedule a cleaning',
  'book a cleaning',
  'find a pro',
  'view billing',
  'check my schedule',
  'request maintenance',
  'add a checklist item',
  'schedule plumbing',
  'get quotes for cleaning',
  'report an issue',
  'order supplies',
  'check availability',
]);

/** What the assistant says, by the verb that begins the request. The first match counts. */
// Not translated: the type-ahead speaks English only.
export const VERB_TEMPLATES: readonly (readonly [verb: string, template: string])[] = [
  ['Get quotes for', 'Let me help you get quotes for {s}...'],
  ['Schedule', 'Let me help you schedule {s}...'],
  ['Book', 'Let me help you book {s}...'],
  ['Order', 'Let me help you order {s}...'],
  ['Find', 'Let me help you find {s}...'],
  ['Request', 'Looking into {s} for you...'],
  ['Report', 'Looking into {s} for you...'],
  ['View', 'Let me check {s}...'],
  ['See', 'Let me check {s}...'],
  ['Check', 'Let me check {s}...'],
  ['Download', 'Let me help you download {s}...'],
  ['Dispute', 'Let me help you with {s}...'],
  ['Apply', 'Let me help you apply {s}...'],
  ['Cancel', 'Let me help you cancel {s}...'],
  ['Reschedule', 'Let me help you reschedule {s}...'],
  ['Pause', 'Let me help you pause {s}...'],
  ['Resume', 'Let me help you resume {s}...'],
  ['Add', 'Let me help you add {s}...'],
  ['Create', 'Let me help you create {s}...'],
  ['Update', 'Let me help you update {s}...'],
  ['Change', 'Let me help you change {s}...'],
  ['Modify', 'Let me help you modify {s}...'],
  ['Set up', 'Let me help you set up {s}...'],
  ['Configure', 'Let me help you configure {s}...'],
  ['Adjust', 'Let me help you adjust {s}...'],
  ['Log', 'Let me help you log {s}...'],
  ['Remove', 'Let me help you remove {s}...'],
  ['Connect', 'Let me help you connect {s}...'],
  ['Message', 'Let me help you message {s}...'],
  ['Contact', 'Let me connect you with {s}...'],
  ['Talk', 'Let me connect you with {s}...'],
  ['Rate', 'Let me help you rate {s}...'],
  ['Tip', 'Let me help you tip {s}...'],
  ['Refer', 'Let me help you refer {s}...'],
];

// Not translated: the type-ahead speaks English only.
export const THINKING_PHRASES = {
  unknown: 'Let me look into that...',
  question: 'Let me explain that for you...',
  other: 'Let me help you with that...',
};
