import type { ChecklistTemplate } from '../checklist-template';

type Cards = ChecklistTemplate['cards'];

// Not translated: stored as it stands.
const RENTAL_TURNOVER: Cards = [
  {
    name: 'Arrival',
    items: [
      {
        title: 'Walk through and report damage or missing items',
        note: 'Take photos before you move anything.',
        is_important: true,
      },
      { title: 'Collect what guests left behind', note: 'Look under beds, in drawers and at the outlets.' },
      { title: 'Strip the beds and start the laundry' },
      { title: 'Take out all trash and recycling' },
    ],
  },
  {
    name: 'Kitchen',
    items: [
      { title: 'Empty and wipe the refrigerator' },
      { title: 'Wash and put away all dishes', note: 'Check that what is in the cabinets is clean too.' },
      { title: 'Clean the stove, oven and microwave' },
      { title: 'Empty and rinse the coffee maker' },
      { title: 'Disinfect counters, sink and handles' },
      { title: 'Restock coffee, dish soap, sponges and trash bags' },
      { title: 'Sweep and mop the floor' },
    ],
  },
  {
    name: 'Bathrooms',
    items: [
      { title: 'Scrub the shower and tub' },
      { title: 'Disinfect the toilet inside and out' },
      { title: 'Clean the sink, faucet and mirror' },
      { title: 'Remove all hair from drains, surfaces and floor', is_important: true },
      { title: 'Put out fresh towels and a bath mat' },
      { title: 'Restock toilet paper, soap and shampoo', note: 'Leave at least two spare rolls.' },
      { title: 'Mop the floor' },
    ],
  },
  {
    name: 'Bedrooms',
    items: [
      {
        title: 'Make the beds with fresh linens',
        note: 'Set aside anything stained or torn, and tell us.',
        is_important: true,
      },
      { title: 'Dust nightstands, lamps and headboards' },
      { title: 'Vacuum, also under the beds' },
    ],
  },
  {
    name: 'Living Areas',
    items: [
      { title: 'Dust surfaces and wipe the tables' },
      { title: 'Vacuum the sofa and arrange the cushions' },
      { title: 'Disinfect remotes, switches and door handles' },
      { title: 'Test the TV, the Wi-Fi and the lights' },
      { title: 'Vacuum and mop the floors' },
    ],
  },
  {
    name: 'Before You Leave',
    items: [
      { title: 'Sweep the entrance and the patio' },
      { title: 'Set the thermostat and switch off the lights' },
      { title: 'Lock all windows and doors, and put the key back', is_important: true },
    ],
  },
];

// Not translated: stored as it stands.
const STANDARD_CLEAN: Cards = [
  {
    name: 'Kitchen',
    items: [
      { title: 'Load the dishwasher' },
      { title: 'Wipe counters and backsplash' },
      { title: 'Clean the stovetop and the inside of the microwave' },
      { title: 'Wipe the fronts of appliances and cabinets' },
      { title: 'Scrub the sink and polish the faucet' },
      { title: 'Sweep and mop the floor' },
    ],
  },
  {
    name: 'Bathrooms',
    items: [
      { title: 'Disinfect the toilet', note: 'Use a cloth that touches nothing else.', is_important: true },
      { title: 'Clean the shower and tub' },
      { title: 'Wipe the sink, counter and mirror' },
      { title: 'Straighten or change the towels' },
      { title: 'Mop the floor' },
    ],
  },
  {
    name: 'Bedrooms',
    items: [
      { title: 'Make the beds', note: 'Change the sheets if fresh ones are laid out.' },
      { title: 'Dust furniture and lamps' },
      { title: 'Vacuum the floor' },
    ],
  },
  {
    name: 'Living Areas',
    items: [
      { title: 'Dust from top to bottom' },
      { title: 'Straighten cushions and throws' },
      { title: 'Wipe switches and door handles' },
      { title: 'Vacuum rugs and mop hard floors' },
    ],
  },
  {
    name: 'Before You Leave',
    items: [
      { title: 'Empty all bins and put in new bags' },
      { title: 'Switch off the lights and lock up', is_important: true },
    ],
  },
];

// Not translated: stored as it stands.
const DEEP_CLEAN: Cards = [
  {
    name: 'Every Room',
    items: [
      { title: 'Remove cobwebs from ceilings and corners' },
      { title: 'Clean ceiling fans, light fixtures and vents' },
      { title: 'Wash the inside of windows, with sills and tracks' },
      { title: 'Dust the blinds' },
      { title: 'Wash doors, frames and baseboards' },
      { title: 'Remove marks from the walls', note: 'Try a hidden spot first.' },
    ],
  },
  {
    name: 'Kitchen',
    items: [
      {
        title: 'Clean the inside of the oven',
        note: 'Apply the cleaner first, so that it can soak.',
        is_important: true,
      },
      { title: 'Degrease the range hood and its filter' },
      { title: 'Wash the shelves and drawers of the refrigerator' },
      { title: 'Clean the dishwasher filter and seals' },
      { title: 'Wash the cabinet fronts and tops' },
      { title: 'Clean behind and under the appliances that can be moved' },
      { title: 'Wash the trash cans' },
    ],
  },
  {
    name: 'Bathrooms',
    items: [
      { title: 'Scrub tile and grout' },
      {
        title: 'Descale the showerhead, faucets and glass',
        note: 'No acid on marble or other natural stone.',
        is_important: true,
      },
      { title: 'Clear the drains' },
      { title: 'Disinfect the toilet, with its base and the wall behind it' },
      { title: 'Clean the exhaust fan cover' },
      { title: 'Wipe inside the vanity' },
    ],
  },
  {
    name: 'Bedrooms',
    items: [
      { title: 'Vacuum and rotate the mattresses' },
      { title: 'Wash the mattress and pillow protectors' },
      { title: 'Dust the closet shelves' },
    ],
  },
  {
    name: 'Floors',
    items: [
      { title: 'Vacuum upholstery, also under the cushions' },
      { title: 'Vacuum under the furniture and along all edges' },
      { title: 'Treat spots on carpets' },
      { title: 'Mop hard floors, working toward the exit' },
    ],
  },
];

// Not translated: stored as it stands.
const MOVE_OUT: Cards = [
  {
    name: 'Before You Start',
    items: [
      { title: 'Photograph damage, stains and holes in every room', is_important: true },
      { title: 'Report anything that was left behind', note: 'Throw nothing away without asking.' },
    ],
  },
  {
    name: 'Kitchen',
    items: [
      { title: 'Wash all cabinets and drawers inside and out' },
      {
        title: 'Defrost and wash the refrigerator and freezer',
        note: 'If it stays switched off, leave the doors open.',
        is_important: true,
      },
      { title: 'Clean the oven, its racks and the range hood' },
      { title: 'Clean the dishwasher and the microwave' },
      { title: 'Clean behind the stove and the refrigerator' },
      { title: 'Scrub the counters and the sink' },
    ],
  },
  {
    name: 'Bathrooms',
    items: [
      { title: 'Descale the shower, tub and faucets' },
      { title: 'Scrub tile, grout and caulk' },
      { title: 'Disinfect the toilet' },
      { title: 'Wash the cabinets inside and out' },
      { title: 'Polish the mirrors' },
    ],
  },
  {
    name: 'All Rooms',
    items: [
      { title: 'Wipe out the closets' },
      { title: 'Clean light fixtures, fans and vents' },
      { title: 'Wash switches, outlet covers, doors and baseboards' },
      { title: 'Wash the windows, tracks and blinds' },
      { title: 'Vacuum carpets and mop hard floors' },
    ],
  },
  {
    name: 'Laundry, Garage and Outside',
    items: [
      { title: "Wipe the washer and empty the dryer's lint trap" },
      { title: 'Sweep the garage, the balcony and the entrance' },
    ],
  },
  {
    name: 'Handover',
    items: [
      { title: 'Take all trash with you' },
      { title: 'Photograph every finished room' },
      { title: 'Lock up and return all keys and remotes', is_important: true },
    ],
  },
];

// Not translated: stored as it stands.
const OFFICE: Cards = [
  {
    name: 'Reception',
    items: [
      { title: 'Clean the glass of the entrance doors' },
      { title: 'Wipe the front desk and straighten the seating' },
      { title: 'Vacuum the mats' },
    ],
  },
  {
    name: 'Workspaces',
    items: [
      { title: 'Empty trash and recycling' },
      {
        title: 'Wipe the free surfaces of the desks',
        note: 'Move no papers, and unplug nothing.',
        is_important: true,
      },
      { title: 'Disinfect shared phones, printers and handles' },
      { title: 'Vacuum the floor' },
    ],
  },
  {
    name: 'Meeting Rooms',
    items: [
      { title: 'Wipe the tables and set the chairs straight' },
      { title: 'Clean the whiteboards', note: 'Only those that are marked to be erased.' },
      { title: 'Remove fingerprints from glass walls' },
    ],
  },
  {
    name: 'Break Room',
    items: [
      { title: 'Load and start the dishwasher' },
      { title: 'Disinfect counters, tables and the sink' },
      { title: 'Clean the microwave and the coffee machine' },
      { title: 'Restock paper towels and dish soap' },
      { title: 'Mop the floor' },
    ],
  },
  {
    name: 'Restrooms',
    items: [
      { title: 'Disinfect toilets, urinals and stall doors', is_important: true },
      { title: 'Clean sinks and mirrors' },
      { title: 'Refill soap, paper towels and toilet paper' },
      { title: 'Empty the bins' },
      { title: 'Mop the floor with disinfectant' },
    ],
  },
  {
    name: 'Closing',
    items: [
      { title: 'Note the supplies that are running low' },
      { title: 'Close the windows and switch off the lights' },
      { title: 'Set the alarm and lock up', is_important: true },
    ],
  },
];

// Not translated: stored as it stands.
const INSPECTION: Cards = [
  {
    name: 'Safety',
    items: [
      { title: 'Test every smoke and carbon monoxide alarm', is_important: true },
      { title: 'Check the gauge and the date of the fire extinguisher', is_important: true },
      { title: 'Check that the first aid kit is complete' },
      { title: 'Check that exits are clear and handrails are firm' },
    ],
  },
  {
    name: 'Plumbing',
    items: [
      {
        title: 'Look for leaks under sinks and around toilets',
        note: 'If water is running out, close the valve and call us.',
        is_important: true,
      },
      { title: 'Run every tap and check that the drains are free' },
      { title: 'Look for rust or water at the water heater' },
      { title: 'Look for mold and cracked caulk' },
    ],
  },
  {
    name: 'Power, Heating and Appliances',
    items: [
      { title: 'Switch on every light' },
      { title: 'Test the GFCI outlets' },
      { title: 'Run the heating and the air conditioning' },
      { title: 'Check the air filter' },
      { title: 'Try the stove, refrigerator, dishwasher, washer and dryer' },
    ],
  },
  {
    name: 'Interior',
    items: [
      { title: 'Look for stains and cracks on ceilings and walls' },
      { title: 'Open, close and lock every window and door' },
      { title: 'Check furniture, mattresses and floors for wear' },
      { title: 'Look for signs of pests' },
    ],
  },
  {
    name: 'Exterior',
    items: [
      { title: 'Look at the roof and the gutters from the ground' },
      { title: 'Check steps, paths, decks and fences' },
      { title: 'Test the outdoor lights' },
      { title: 'Test the lockbox or the smart lock', note: 'Report a low battery.' },
    ],
  },
];

export const CHECKLIST_TEMPLATES: readonly ChecklistTemplate[] = [
  {
    id: 'rental-turnover',
    name: 'Rental Turnover',
    description: 'Between two guests: look for damage, clean, change the linens and restock.',
    cards: RENTAL_TURNOVER,
  },
  {
    id: 'standard-clean',
    name: 'Standard Clean',
    description: 'The regular cleaning of a home that is lived in.',
    cards: STANDARD_CLEAN,
  },
  {
    id: 'deep-clean',
    name: 'Deep Clean',
    description:
      'Once a season: inside the appliances, behind the furniture and all that a regular visit leaves out.',
    cards: DEEP_CLEAN,
  },
  {
    id: 'move-out',
    name: 'Move-Out Clean',
    description: 'An empty home, made ready for the handover or the next tenant.',
    cards: MOVE_OUT,
  },
  {
    id: 'office',
    name: 'Office Cleaning',
    description: 'After hours: desks, meeting rooms, break room and restrooms.',
    cards: OFFICE,
  },
  {
    id: 'inspection',
    name: 'Property Inspection',
    description: 'A walk through the whole property for safety, leaks and wear.',
    cards: INSPECTION,
  },
];
