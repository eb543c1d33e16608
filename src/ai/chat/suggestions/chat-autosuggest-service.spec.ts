import { ChatAutosuggestService } from './chat-autosuggest-service';
import { pillRows } from './suggestion-pills';

const service = new ChatAutosuggestService();
const texts = (typed: string, isRental = false) => service.search(typed, 6, isRental).map(({ text }) => text);

describe('the type-ahead', () => {
  it.each([
    [' s ', []],
    // Popular requests come first, then the shortest, at most three of a category.
    ['book a p', ['Book a plumber', 'Book a painter', 'Book a pressure washer']],
    ['Book pool', []],
    ['can you how does', []],
    ['how does', ['How does billing work?']],
    ['set up late', []],
  ])('completes "%s"', (typed, expected) => expect(texts(typed)).toEqual(expected));

  it('shows requests for rentals only to rentals', () => {
    expect(texts('set up late', true)).toEqual(['Set up late check-outs']);
  });

  it('puts an exact match first, and lists a request once', () => {
    expect(service.search('schedule PLUMBING')).toMatchObject([{ text: 'Schedule plumbing', score: 100 }]);
    expect(new Set(texts('i want')).size).toBe(6);
  });

  it('shows an opener as it was typed, but returns the bare request', () => {
    expect(service.search('i WANT to sched')).toContainEqual(
      expect.objectContaining({ text: 'Schedule a cleaning', displayText: 'i WANT to schedule a cleaning' }),
    );
  });
});

it.each([
  ['Check my schedule', 'Let me check your schedule...'],
  ['I need to get quotes for HVAC', 'Let me help you get quotes for hvac service...'],
  [' I Want To ', 'Let me look into that...'],
  ['The gate is broken', 'Let me look into that...'],
  ['How does billing', 'Let me explain that for you...'],
  ['Get a demo', 'Let me help you with that...'],
])('has a thinking phrase for "%s"', (text, phrase) => expect(service.getThinkingPhrase(text)).toBe(phrase));

it('cuts the pills into three rows', () => {
  expect([false, true].map((isRental) => pillRows(isRental).map(({ length }) => length))).toEqual([
    [7, 7, 6],
    [9, 9, 8],
  ]);
});
