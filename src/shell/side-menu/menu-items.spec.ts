import { isCurrentArea, menuItems, type MenuReader } from './menu-items';

const labels = (reader: MenuReader, address = '/overview') =>
  menuItems(reader, address)
    .map((item) => item.label)
    .join(' ');

it.each<[MenuReader, string]>([
  [{}, 'Properties Schedule Messages Bills Restocking Checklists Upsells Pros'],
  [{ isBeta: true }, 'Properties Schedule Assets Messages Bills Restocking Checklists Upsells Pros'],
  [
    { accountType: 'rental', role: 'admin', isBeta: true },
    'Properties Schedule Messages Bills Restocking Maintenance Assets Checklists Upsells Pros Automations',
  ],
  [
    { accountType: 'rental', role: 'member' },
    'Properties Schedule Messages Restocking Maintenance Assets Checklists Pros Automations',
  ],
  [{ accountType: 'regular' }, 'Properties Schedule Messages Checklists Pros'],
  [
    { accountType: 'regular', isBeta: true },
    'Properties Schedule Maintenance Messages Checklists Pros Assets',
  ],
  [{ accountType: 'company' }, 'Properties Schedule Messages Checklists Pros Automations'],
  [
    { accountType: 'realtor', isBeta: true },
    'Properties Schedule Maintenance Assets Restocking Messages Checklists Pros Automations',
  ],
  [{ accountType: 'employer', role: 'owner' }, 'Dashboard Campaigns Admins Settings'],
  [{ accountType: 'employer', role: 'admin' }, 'Dashboard Campaigns Admins'],
])('shows %o their areas', (reader, areas) => {
  expect(labels(reader)).toBe(`Chat ${areas} More`);
});

it('has a menu of its own while an employer is shown around', () => {
  const tour = 'Chat Get Started Integrations Employees Campaigns Compliance More';
  expect(labels({ accountType: 'employer' }, '/employer-campaign?step=2')).toBe(tour);
  expect(labels({ accountType: 'employer' }, '/employer-campaign/employer-campaign')).not.toBe(tour);
});

it.each([
  ['/', 'Properties'],
  ['/overview?propertyId=5', 'Properties'],
  ['/overview/add-report', undefined],
  ['/schedule-list', 'Schedule'],
  ['/more/bulk-upload', 'More'],
])('marks on %s the area %s', (address, label) => {
  const current = menuItems({ accountType: 'rental' }, address).filter((item) =>
    isCurrentArea(item, address),
  );
  expect(current.map((item) => item.label)).toEqual(label ? [label] : []);
});
