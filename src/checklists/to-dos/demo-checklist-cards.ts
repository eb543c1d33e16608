import type { ToDoCard } from '~/models/to-do-card';

type DemoToDo = [title: string, minutes: number, order: number];

const FIRST_TO_DO_ID = 8816223;

function card(id: number, name: string, category: string, toDos: DemoToDo[]): ToDoCard {
  const tasks = toDos.map(([title, estimated_time, order]) => ({
    id: FIRST_TO_DO_ID + order - 1,
    title,
    note: null,
    estimated_time,
    order,
    task_type: 'cleaning',
    is_important: false,
    photo_notes: [],
    options: [],
    room_object: null,
  }));
  return { id, name, category, floor: null, type: 'room', tasks, notes: [], photos: [] };
}

// Not translated: the texts stand for stored names and titles.
/** The cards of every checklist in the example. */
export const DEMO_CHECKLIST_CARDS: ToDoCard[] = [
  card(1366424, 'Kitchen', 'kitchen', [
    ['Wash dishes', 10, 25],
    ['Take out trash & wipe can', 2, 26],
    ['Mop floors', 4, 27],
    ['Wipe down surfaces', 2, 28],
    ['Vacuum floors', 4, 29],
    ['Wipe down sink', 1, 30],
    ['Light microwave clean', 2, 37],
    ['Wipe down all appliances', 2, 38],
    ['Wipe down cabinets', 2, 39],
    ['Light refrigerator clean', 4, 42],
  ]),
  card(1366425, 'Bedroom 1', 'bedroom', [
    ['Make bed', 4, 1],
    ['Wipe down mirrors', 2, 3],
    ['Mop floors', 4, 5],
    ['Vacuum floors', 4, 7],
    ['Dust & wipe furniture', 3, 21],
    ['Clean scuffs on doors & walls', 3, 31],
    ['Clean inside windows & sills', 4, 33],
    ['Wipe down baseboards', 2, 35],
    ['Dust ceiling fans', 2, 40],
  ]),
  card(1366426, 'Bedroom 2', 'bedroom', [
    ['Make bed', 4, 2],
    ['Wipe down mirrors', 2, 4],
    ['Mop floors', 4, 6],
    ['Vacuum floors', 4, 8],
    ['Dust & wipe furniture', 3, 22],
    ['Clean scuffs on doors & walls', 3, 32],
    ['Clean inside windows & sills', 4, 34],
    ['Wipe down baseboards', 2, 36],
    ['Dust ceiling fans', 2, 41],
  ]),
  card(1366427, 'Bathroom 1', 'bathroom', [
    ['Clean toilet', 2, 9],
    ['Mop floors', 3, 11],
    ['Wipe down mirrors', 2, 13],
    ['Wipe down sink & counters', 2, 15],
    ['Clean shower & tub', 5, 17],
    ['Vacuum floors', 2, 19],
    ['Wipe down cabinets', 2, 23],
    ['Clean inside windows & sills', 2, 43],
    ['Clean scuffs on doors & walls', 3, 45],
    ['Dust blinds', 2, 47],
  ]),
  card(1366428, 'Bathroom 2', 'bathroom', [
    ['Clean toilet', 2, 10],
    ['Mop floors', 3, 12],
    ['Wipe down mirrors', 2, 14],
    ['Wipe down sink & counters', 2, 16],
    ['Clean shower & tub', 5, 18],
    ['Vacuum floors', 2, 20],
    ['Wipe down cabinets', 2, 24],
    ['Clean inside windows & sills', 2, 44],
    ['Clean scuffs on doors & walls', 3, 46],
    ['Dust blinds', 2, 48],
  ]),
];
