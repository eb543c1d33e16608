import { type Criteria, DEFAULT_CRITERIA } from './criteria';
import { readCriteria, readLegacyCriteria, type SectionTexts, writeCriteria } from './criteria-text';

const NDA = 'Document signing (e.g. NDA)';
const criteria = (changes: Partial<Criteria>): Criteria => ({ ...DEFAULT_CRITERIA, ...changes });

it('writes the defaults as other versions read them', () => {
  expect(writeCriteria(DEFAULT_CRITERIA).split(';;')).toEqual([
    '',
    'Quality Certification,Reliability Certification,nonCompliantHandling(remove)',
    'Google,Yelp,Thumbtack,Angi,HomeAdvisor,Nextdoor,Facebook,VESK',
    'market',
    'minRating(4.0),minReviews(10)',
    'yearsExperience(2)',
    'sameDay(false),weekends(true),holidays(false),timeSlots(morning|afternoon)',
    'languages(english),photoDocumentation(false),realTimeUpdates(false)',
    'liabilityMinimum(any),workersComp(false)',
    'searchRadius(any),autoAccept(manual),negativeKeywords()',
  ]);
});

it.each<[string, Partial<Criteria>]>([
  [
    'Insurance,Background check(custom);;',
    { insurance: true, backgroundCheck: true, backgroundCheckType: 'custom' },
  ],
  ['Equipment();;', { equipment: true }],
  [
    'Equipment(ecoFriendly|equipmentOther:Insurance and Background check gear);;',
    {
      equipment: true,
      equipmentOptions: ['ecoFriendly', 'equipmentOther'],
      details: { equipmentOther: 'Insurance and Background check gear' },
    },
  ],
  [
    `;;${NDA}(mutual NDA),Licenses,nonCompliantHandling(flag);;`,
    { complianceOptions: [NDA, 'Licenses'], details: { [NDA]: 'mutual NDA' }, nonCompliantHandling: 'flag' },
  ],
  [
    ';;;;premium;;minRating(any),minReviews(50)',
    { sources: [], budgetPreference: 'premium', minRating: 'any', minReviews: '50' },
  ],
  ['weekends(false),holidays(true),timeSlots()', { weekends: false, holidays: true, timeSlots: [] }],
  [
    'languages(english|spanish),photoDocumentation(true)',
    { languages: ['english', 'spanish'], photoDocumentation: true },
  ],
  ['liabilityMinimum(500000),workersComp(true)', { liabilityMinimum: '500000', workersComp: true }],
  [
    'searchRadius(25),autoAccept(90),negativeKeywords(rude)',
    { searchRadius: '25', autoAccept: '90', negativeKeywords: 'rude' },
  ],
])('writes %s and reads it back', (piece, changes) => {
  const text = writeCriteria(criteria(changes));
  expect(text).toContain(piece);
  expect(readCriteria(text)).toEqual(criteria(changes));
});

it('lets no free text change another setting', () => {
  const typed = 'a),Other(b|c:d;;e';
  const chosen = { equipment: true, equipmentOptions: ['equipmentOther'], complianceOptions: ['Licenses'] };
  const texts = (text: string) => ({
    details: { equipmentOther: text, Licenses: text },
    negativeKeywords: text,
  });
  expect(readCriteria(writeCriteria(criteria({ ...chosen, ...texts(typed) })))).toEqual(
    criteria({ ...chosen, ...texts('a  Other b c d e') }),
  );
});

it.each<[string, Partial<Criteria>]>([
  ['Insurance', { insurance: true }],
  ['null;;null;;null;;custom;;unknown(1),minRating (3.5),minReviews', { minRating: '3.5' }],
  [';;;; Yelp , Elsewhere', { sources: ['Yelp'] }],
])('reads %s over the defaults', (text, changes) => {
  expect(readCriteria(text)).toEqual(criteria(changes));
});

it.each<[SectionTexts, Partial<Criteria>]>([
  [{}, {}],
  [
    { certifications: '', sources: '' },
    { complianceOptions: [], sources: [] },
  ],
  [
    { sources: 'Angi', template: 'budget' },
    { sources: ['Angi'], budgetPreference: 'budget' },
  ],
])('reads the keys of older versions: %j', (sections, changes) => {
  expect(readLegacyCriteria(sections)).toEqual(criteria(changes));
});
