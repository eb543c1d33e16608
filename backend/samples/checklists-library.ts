import { defaultKey, setDefault } from '../checklists/defaults.ts';
import { furnish } from '../checklists/home.ts';
import { changeItem } from '../inventory/stock.ts';
import { beginDueChecklists } from '../jobs/checklist.ts';
import { inspectionStates, type Counted } from '../records/checklist.ts';
import { itemNamed, type Strategy } from '../records/item.ts';
import { Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { addSampleList, sampleChecklists, type SampleCard } from './checklists.ts';
import { sampleItems } from './inventory.ts';
import { samplePastJobs } from './job-history.ts';
import { sampleJobsAtWork } from './job-situations.ts';
import { sampleProperties } from './properties.ts';
import { sampleSchedule } from './schedule.ts';

/** Each entry has a title, a description, a section and to-dos. */
const chores: [string, string | null, string, ...string[]][] = [
  ['Hot Tub Service', 'After every stay.', 'Hot Tub', 'Test the water', 'Rinse the filter', 'Lock the cover'],
  ['Pool Care', null, 'Pool', 'Skim the surface', 'Empty the baskets', 'Test chlorine and pH'],
  ['Garden Visit', 'Every other week from March to October.', 'Garden', 'Mow and edge', 'Water the pots'],
  ['Linen Day', null, 'Laundry', 'Wash duvets and pillows', 'Set aside stained sheets'],
  ['Window Cleaning', 'Inside and out.', 'Windows', 'Wash the panes', 'Brush the screens', 'Wipe the tracks'],
  ['Grill Cleaning', null, 'Patio', 'Scrape the grates', 'Empty the grease tray', 'Check the gas level'],
  [
    'Pet Stay Extras',
    'After guests with a dog or a cat.',
    'Whole Home',
    'Remove hair from sofas',
    'Air all rooms',
  ],
  ['Owner Arrival', null, 'Whole Home', "Unlock the owner's closet", 'Put out fresh flowers'],
  [
    'Storm Preparation',
    'When high winds are forecast.',
    'Outside',
    'Bring in the chairs',
    'Clear the drains',
  ],
  ['Winter Shutdown', null, 'Utilities', 'Drain the outdoor taps', 'Set the heating to 55°'],
  ['Spring Opening', null, 'Outside', 'Wash the deck', 'Set out the furniture'],
  ['Safety Check', 'Once a quarter.', 'Whole Home', 'Test the smoke alarms', 'Check the fire extinguisher'],
  ['Air Filter Change', null, 'Utilities', 'Replace the filter', 'Write the date on its frame'],
  ['Carpet Care', null, 'Floors', 'Treat the spots', 'Shampoo the runners'],
  ['Trash Day', 'Bins go out the evening before.', 'Outside', 'Roll out the bins', 'Flatten the boxes'],
  ['Welcome Basket', null, 'Kitchen', 'Fill the basket', 'Write the card'],
  ['Photo Shoot Staging', null, 'Whole Home', 'Hide all cords', 'Open the blinds', 'Switch on every lamp'],
  ['After a Party', 'Photograph any damage before you clean.', 'Whole Home', 'Collect bottles', 'Mop twice'],
  ['Long Stay Checkout', null, 'Kitchen', 'Defrost the freezer', 'Wipe inside the cabinets'],
  ['Pest Walkthrough', null, 'Whole Home', 'Look under the sinks', 'Check the mattress seams'],
  ['Plumbing Visit', null, 'Bathrooms', 'Run every tap', 'Look for leaks under the sinks'],
  ['Handyman Round', 'Small repairs between guests.', 'Whole Home', 'Tighten handles', 'Replace dead bulbs'],
  ['Beach Gear', null, 'Garage', 'Rinse chairs and boards', 'Count the beach towels'],
  ['Bike Check', null, 'Garage', 'Pump the tires', 'Test the brakes'],
  ['Holiday Decorations', 'Up in late November, down in early January.', 'Living Room', 'Test the lights'],
];

const everything = (counts: Counted): SampleCard[] => [
  {
    name: 'Arrival',
    items: [
      { title: 'Take Before Video', task_type: 'take_before_video' },
      { text: 'Start the **laundry first**: it takes longest.' },
      {
        title: 'Walk through and look for damage',
        is_important: true,
        note: 'Tell us at once if anything is **broken** or missing.',
        options: [
          {
            name: 'Select',
            notes: 'How was it left?',
            required: true,
            allowed_values: ['Tidy', 'Usual', 'Very dirty'],
          },
          { name: 'Text Area', notes: 'What is damaged?' },
          { name: 'Take Photos', notes: 'Each damage from close by' },
        ],
      },
    ],
  },
  {
    name: 'Bedrooms',
    items: [
      { photo: 'Two pillows on each side, the throw at the foot.', motif: 0 },
      {
        title: 'Make the beds as in the photo',
        options: [{ name: 'Take Photo', notes: 'The made bed', required: true }],
        photos: [{ photo: 'Corners tucked in.', motif: 3 }],
      },
      { text: 'Spare linens are in the hall closet.' },
      { title: 'Count the hangers', options: [{ name: 'Count', notes: 'Hangers in each closet' }] },
    ],
  },
  {
    name: 'Supplies',
    items: [
      {
        title: 'Count the toilet paper',
        counts,
        options: [{ name: 'Take Inventory', notes: `Count # of ${counts.name}`, required: true }],
      },
      { photo: null, motif: 2 },
      {
        title: 'Refill the kitchen',
        options: [
          { name: 'Checkbox(es)', notes: 'What was refilled?', allowed_values: ['Coffee', 'Tea', 'Oil'] },
        ],
      },
      { title: 'Take After Video', task_type: 'take_after_video' },
    ],
  },
];

/** With the lists of the sample jobs, the rental account has 30 lists. */
export const sampleChecklistLibrary = new Sample((backEnd) => {
  const { store, need } = backEnd;
  const { rental, company } = need(sampleAccounts);
  const account = rental.account_id;
  const { sunsetLoft, hydeParkCraftsman, zilkerGardenHouse } = need(sampleProperties).rental;
  const { turnover } = need(sampleChecklists).rental;
  need(sampleItems);

  const lists = chores.map(([title, description, name, ...toDos], position) =>
    addSampleList(
      store,
      account,
      { title, description, before_after_photos_state: inspectionStates[position % 12] ?? 'inactive' },
      [{ name, items: toDos.map((title) => ({ title })) }],
    ),
  );
  const empty = addSampleList(store, account, { title: 'New Listing Setup' }, []);
  const ofRooms = furnish(store, account, hydeParkCraftsman, { beds: 3, baths: 2, floors_amount: 2 });
  const name = 'Toilet Paper';
  const item = itemNamed(store, account, sunsetLoft.id, name);
  const full = addSampleList(
    store,
    account,
    {
      title: 'Guest-Ready Inspection',
      description:
        'The full round before a guest arrives, with photos, questions and a count of the supplies.',
      before_after_photos_state: 'video',
    },
    everything({ name, category_id: item?.category_id ?? null, item_id: item?.id ?? null }),
  );
  const supplies = { address_task_list_id: full.id, address_task_group_ids: full.card_ids.slice(-1) };
  const counted: Strategy = {
    type: 'task',
    inventory_type: 'count_remaining',
    address_task_lists: [supplies],
  };
  if (item)
    changeItem(backEnd, account, item, { strategies: [...item.strategies, counted] }, rental.first_name);
  const office = addSampleList(store, company.account_id, { title: 'Office Evening Clean' }, [
    { name: 'Desks', items: [{ title: 'Empty the bins' }, { title: 'Wipe the free surfaces' }] },
    { name: 'Kitchenette', items: [{ title: 'Run the dishwasher' }] },
  ]);

  // Begun jobs get their lists now, so that they don't follow the defaults below.
  need(sampleSchedule);
  need(sampleJobsAtWork);
  need(samplePastJobs);
  for (const owner of [account, company.account_id]) beginDueChecklists(store, owner);
  const plumbing = lists.find(({ title }) => title === 'Plumbing Visit') ?? full;
  const twoPros = { address_id: zilkerGardenHouse.id, service: 'regular_cleaning.turnover_four_hours' };
  setDefault(store, account, ofRooms.id, defaultKey({ address_id: hydeParkCraftsman.id }));
  setDefault(store, account, plumbing.id, defaultKey({ service: 'plumbing.drain_cleaning' }));
  setDefault(store, account, turnover.id, defaultKey(twoPros));
  setDefault(store, company.account_id, office.id, defaultKey({}));
  return { full, ofRooms, empty, office };
});
