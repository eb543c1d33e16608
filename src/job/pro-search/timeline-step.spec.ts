import type { WaterfallHistoryEntry } from '~/models/waterfall-history-entry';
import { timelineStep } from './timeline-step';

const resolved_at = '2030-03-05T10:00:00Z';

describe('a step of the search', () => {
  it.each<[string, WaterfallHistoryEntry['data'], 'searching' | 'over' | 'quoted', string, boolean]>([
    ['Rosa', { type: 'contacted', happened: true }, 'searching', ': contacted', true],
    ['Rosa', { type: 'contacted', happened: false }, 'searching', ': contacting', false],
    ['Rosa', { type: 'contacted', happened: false }, 'over', '', false],
    ['Rosa', { type: 'declined', happened: true }, 'quoted', ': declined', true],
    ['Rosa', { type: 'not_contacted', happened: true }, 'over', ': skipped', true],
    ['New Pros', { type: 'contacted', happened: true }, 'searching', ': contacting', false],
    ['New Pros', { type: 'contacted', happened: true, resolved_at }, 'searching', ': contacted', false],
    ['New Pros', { type: 'contacted', happened: true }, 'over', ': contacted', false],
    ['New Pros', { type: 'declined', happened: true }, 'quoted', ': contacted', false],
    ['New Pros', { type: 'declined', happened: true }, 'over', ': declined', false],
  ])('%s %j while %s reads "%s"', (text, data, search, suffix, canOpen) => {
    const facts = { isSearchingForPro: search === 'searching', hasQuotes: search === 'quoted' };
    expect(timelineStep({ text, data }, facts)).toMatchObject({ suffix, canOpen });
  });

  it('says once that a pro will be contacted', () => {
    const entry = { text: 'Rosa', descriptionText: 'contacting in 3 hours', data: { type: 'contacted' } };
    const { suffix } = timelineStep(entry, { isSearchingForPro: true, hasQuotes: false });
    expect(suffix).toBe(': contacting in 3 hours');
  });
});
