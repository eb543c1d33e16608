import { categoriesOf, getAllIntegrations } from './catalogue';
import type { GuestReservationSourceType, IntegrationFormat } from './reservation-source';

let id = 0;
const type = (name: string, format: IntegrationFormat, details: Record<string, string> = {}) =>
  ({
    id: ++id,
    name,
    format,
    logo_url: null,
    active_details: Object.entries(details).map(([key, value]) => ({ key, value })),
  }) as GuestReservationSourceType;

it('merges entries of the same name, keeps featured ones apart, and puts popular ones first', () => {
  const { featured, others } = getAllIntegrations([
    type('Spreadsheet', 'csv'),
    type('Lodgify', 'api', { category: 'Rentals' }),
    type('Slack', 'zapier', { featured: '', category: 'Chat' }),
    type('Smoobu', 'api', { featured: '' }),
    type('Guesty', 'api', { category: 'Rentals' }),
    type('Guesty', 'csv', { discount: 'never shown' }),
    type('Guesty', 'icalendar', { discount: '10%' }),
    type('Airbnb', 'icalendar', { category: 'Channels' }),
  ]);

  expect(featured).toMatchObject([
    { name: 'Slack', formats: ['zapier', 'notification'] },
    { name: 'Smoobu' },
  ]);
  expect(others.map(({ name }) => name)).toEqual(['Airbnb', 'Guesty', 'Lodgify', 'Webhook']);
  expect(others[1]).toMatchObject({ id: 5, formats: ['api', 'icalendar'], discount: '10%' });
  expect(categoriesOf(others)).toEqual(['All Integrations', 'Channels', 'Rentals']);
});
