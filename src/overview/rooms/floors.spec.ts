import { sortByFloor } from './floors';

it('lists rooms by floor, numbers their pictures across floors, and puts rooms without a floor on the first', () => {
  const rooms = [
    [3, 'bedroom'],
    [null, 'Bedroom'],
    [0, 'Living Room'],
    [1, 'bathroom'],
  ] as const;
  const floors = sortByFloor(rooms.map(([floor, category], id) => ({ id, name: '', floor, category })));
  expect(
    floors.map(({ number, rooms }) => [number, rooms.map(({ picture }) => picture.split('/').pop())]),
  ).toEqual([
    [1, ['bedroom_2.svg', 'living_room.svg', 'bathroom_1.svg']],
    [3, ['bedroom_1.svg']],
  ]);
});
