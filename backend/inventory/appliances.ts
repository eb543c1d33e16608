/** What the catalogue knows about a kind of asset. Ids follow the order, so add new entries at the end. */
export interface Appliance {
  /**
   * The possible values by the name of their type. The catalogue numbers both by their place and
   * leaves one decimal digit for each, so an appliance can have at most ten types and a type at
   * most ten values. An eleventh value would get the id of the next type's first value.
   */
  characteristics?: Record<string, string[]>;
  /** The characteristics by model number. */
  models?: Record<string, string[]>;
  /**
   * The catalogue numbers these by place with a single digit, so ten fit. Steps are shown in the
   * order in which they are written, but a title that is a plain whole number, such as '1', would
   * move to the front, as JavaScript sorts such keys first.
   */
  maintenances: {
    name: string;
    /**
     * The catalogue splits this pair: [6, 'month'] becomes the frequency 6 with the unit 'month'.
     */
    every: [frequency: number, unit: 'month' | 'year'];
    /** The description of each step, by its title. */
    steps: Record<string, string>;
  }[];
}

/**
 * Shared by the oven, the dryer, the water heater and the heater, so a change here reaches all
 * four. Putting a value before 'Gas' would shift the ids of both fuels for each of them.
 */
const fuel = { Fuel: ['Gas', 'Electric'] };

/**
 * Each key must be spelled exactly like a name in `assetShelves`, because the catalogue finds an
 * appliance by its category's name. A model lists values, not types: 'RF-2600' with 'French Door'
 * and 'Steel' gets one id from Style and one from Finish. A value that matches no characteristic
 * is left out without an error, and one that stood under two types of the same appliance would
 * match both. Reordering types, values, models or maintenances changes their ids.
 */
export const appliances: Record<string, Appliance> = {
  Refrigerator: {
    characteristics: { Style: ['French Door', 'Side by Side', 'Top Freezer'], Finish: ['Steel', 'White'] },
    models: {
      'RF-2600': ['French Door', 'Steel'],
      'RF-2610': ['French Door', 'White'],
      'RS-2200': ['Side by Side', 'Steel'],
      'RT-1800': ['Top Freezer', 'White'],
    },
    maintenances: [
      {
        name: 'Clean the condenser coils',
        every: [6, 'month'],
        steps: {
          'Unplug it': 'Pull the refrigerator away from the wall and take out the plug.',
          'Brush the coils': 'Loosen the dust with a soft brush and vacuum it up.',
        },
      },
      {
        name: 'Check the door seals',
        every: [1, 'year'],
        steps: { 'Try them with paper': 'Close the door on a sheet of paper. It should not slide out.' },
      },
    ],
  },
  Oven: {
    characteristics: fuel,
    models: { 'OG-300': ['Gas'], 'OE-450': ['Electric'] },
    maintenances: [
      {
        name: 'Clean the inside',
        every: [6, 'month'],
        steps: {
          'Soak the racks': 'Take them out and leave them in warm, soapy water.',
          'Wipe the walls': 'Let oven cleaner work on the cold walls, then wipe it off.',
        },
      },
    ],
  },
  Dishwasher: {
    characteristics: { Width: ['18 inch', '24 inch'] },
    models: { 'DW-180': ['18 inch'], 'DW-240': ['24 inch'] },
    maintenances: [
      {
        name: 'Clean the filter',
        every: [2, 'month'],
        steps: {
          'Take it out': 'Pull out the lower rack and twist the filter free.',
          'Rinse it': 'Brush it under warm water and lock it back in place.',
        },
      },
    ],
  },
  'Washing Machine': {
    characteristics: { Loading: ['Front', 'Top'] },
    models: { 'WF-45': ['Front'], 'WT-50': ['Top'] },
    maintenances: [
      {
        name: 'Run a cleaning cycle',
        every: [3, 'month'],
        steps: {
          'Run it empty': 'Choose the hottest cycle and add washer cleaner.',
          'Dry the seal': 'Wipe its folds and leave the door open.',
        },
      },
    ],
  },
  Dryer: {
    characteristics: fuel,
    models: { 'DG-70': ['Gas'], 'DE-74': ['Electric'] },
    maintenances: [
      {
        name: 'Clean the vent',
        every: [1, 'year'],
        steps: {
          'Loosen the duct': 'Unplug the dryer and open the clamp at its back.',
          'Remove the lint': 'Brush the duct from both ends, then see that the outer flap opens.',
        },
      },
    ],
  },
  'Water Heater': {
    characteristics: { ...fuel, Size: ['40 gallons', '50 gallons'] },
    models: { 'HG-40': ['Gas', '40 gallons'], 'HE-50': ['Electric', '50 gallons'] },
    maintenances: [
      {
        name: 'Flush the tank',
        every: [1, 'year'],
        steps: {
          'Turn it off': 'Shut off gas or power and the cold water, and let the tank cool.',
          'Drain it': 'Let the water run out through a hose until it is clear.',
          'Fill it': 'Turn the heater on again only when the tank is full.',
        },
      },
    ],
  },
  'Air Conditioner': {
    characteristics: { Type: ['Central', 'Window', 'Mini Split'] },
    models: { 'AC-36C': ['Central'], 'AC-08W': ['Window'], 'AC-12S': ['Mini Split'] },
    maintenances: [
      {
        name: 'Change the air filter',
        every: [3, 'month'],
        steps: {
          'Take out the old filter': 'Turn the unit off. The size is printed on the frame.',
          'Put in the new one': 'Its arrow points the way the air flows.',
        },
      },
    ],
  },
  Heater: {
    characteristics: fuel,
    models: { 'HT-60G': ['Gas'], 'HT-15E': ['Electric'] },
    maintenances: [
      {
        name: 'Check it before the winter',
        every: [1, 'year'],
        steps: {
          'Clear the vents': 'Vacuum the grilles and move away what could burn.',
          'Try it': 'Let it run for ten minutes, and call a pro if it smells or rattles.',
        },
      },
    ],
  },
  'Smoke Detector': {
    maintenances: [
      {
        name: 'Test the alarm',
        every: [1, 'month'],
        steps: { 'Press the button': 'Hold it until the alarm sounds. If it is faint, change the battery.' },
      },
    ],
  },
};
