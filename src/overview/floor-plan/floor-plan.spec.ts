import { modelAddress } from './model-address';
import { type Box, layOutRooms } from './room-layout';
import { ZoomOutDetector } from './zoom-out-detector';

it.each([
  ['once', [20, 45, 50], [45]],
  ['again after coming close', [20, 45, 30, 46, 24, 40], [45, 40]],
  ['not for a model that is first shown from afar', [42, 26, 50], []],
])('reports zooming out: %s', (_, distances, reported) => {
  const detector = new ZoomOutDetector();
  expect(distances.filter((distance) => detector.reports(distance))).toEqual(reported);
});

it.each([
  ['https://files.example/a.usdz', true],
  ['assets/sample-floorplan.usdz', true],
  [`blob:${location.origin}/1`, true],
  ['blob:https://other.example/1', false],
  [' javascript:alert(1)', false],
  ['data:model/usdz,1', false],
  ['file:///etc/passwd', false],
])('a model at "%s" is fetched: %s', (address, isFetched) => {
  expect(modelAddress(address) !== null).toBe(isFetched);
});

it('gives each room a place of its own that holds its walls and furniture', () => {
  const kinds = 'living_room bedroom kitchen bathroom dining_room office laundry patio constructor'.split(
    ' ',
  );
  const rooms = layOutRooms(
    kinds.map((category, index) => ({ name: '', category, floor: [3, null, 1][index % 3]! })),
  );
  const shared = (a: Box, b: Box) =>
    [0, 2].reduce((area, axis) => {
      const end = Math.min(a.corner[axis]! + a.size[axis]!, b.corner[axis]! + b.size[axis]!);
      return area * Math.max(0, end - Math.max(a.corner[axis]!, b.corner[axis]!));
    }, 1);

  expect(rooms).toHaveLength(kinds.length);
  for (const room of rooms) {
    for (const box of room.boxes) {
      const areas = rooms.map(({ boxes }) => shared(box, boxes[0]!));
      expect(areas[rooms.indexOf(room)]).toBeCloseTo(box.size[0] * box.size[2]);
      expect(areas.filter((area) => area > 1e-9)).toHaveLength(1);
    }
  }
});
