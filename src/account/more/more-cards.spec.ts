import { type MoreReader, moreCards } from './more-cards';

const titles = (reader: Partial<MoreReader>) =>
  moreCards({
    accountType: 'rental',
    role: 'owner',
    isDesktop: true,
    helpCenter: 'https://help.example',
    ...reader,
  })
    .flat()
    .map((card) => card.title);

it.each<{ reader: Partial<MoreReader>; shows: string[]; hides: string[] }>([
  {
    reader: {},
    shows: ['Agents', 'Groups', 'Reservations', 'Payment Options'],
    hides: ['Bills', 'Automations'],
  },
  {
    reader: { isDesktop: false },
    shows: ['Agents', 'Assets', 'Bills', 'Maintenance', 'Restocking', 'Upsells', 'Automations'],
    hides: [],
  },
  {
    reader: { isDesktop: false, role: 'member' },
    shows: ['Maintenance', 'Groups', 'Account Settings'],
    hides: ['Bills', 'Upsells', 'Users', 'Payment Options', 'Automations', 'Developers', 'Advanced'],
  },
  {
    reader: { isDesktop: false, accountType: 'regular' },
    shows: ['Checklists', 'Pros', 'Users'],
    hides: ['Agents', 'Assets', 'Maintenance', 'Restocking', 'Upsells', 'Groups', 'Reports', 'Reservations'],
  },
])('shows $reader the cards that are for them', ({ reader, shows, hides }) => {
  expect(titles(reader)).toEqual(expect.arrayContaining(shows));
  expect(titles(reader).filter((title) => hides.includes(title))).toEqual([]);
});

it('shows employers their settings and help only, and on phones their areas', () => {
  expect(titles({ accountType: 'employer' })).toEqual(['Account Settings', 'Help']);
  const onPhone = titles({ accountType: 'employer', isDesktop: false });
  expect(onPhone).toEqual(['Menu', 'Account Settings', 'Help']);
});
