// The build and the back end's samples use this file too, so it imports nothing.

export interface PlannedRoom {
  name: string;
  floor: number | null;
  /** In lower case, with "_" for blanks. */
  category: string;
}

/** In metres: the corner with the least x, y and z, and the size along these axes. Y points up. */
export interface Box {
  corner: [number, number, number];
  size: [number, number, number];
  color: string;
}

export interface LaidOutRoom extends PlannedRoom {
  /** The room's floor first, then walls and furniture. */
  boxes: Box[];
}

/** `x` and `z` count from the room's far left corner. */
type Piece = [x: number, z: number, width: number, depth: number, height: number, color: string];

const [WOOD, WHITE, CLOTH, STONE, GRASS] = ['#8A6A4F', '#F4F4F2', '#2F8C8C', '#9BA6B0', '#6B9E6B'];
const TABLE: Piece = [0.9, 0.5, 1.4, 0.8, 0.75, WOOD];

/** A room without `ground` has a wooden floor. */
const KINDS: Record<
  string,
  { width: number; pieces: Piece[]; ground?: string; isOutside?: true } | undefined
> = {
  living_room: {
    width: 4,
    pieces: [
      [0.9, 0.15, 2.2, 0.25, 0.85, CLOTH],
      [0.9, 0.4, 2.2, 0.7, 0.45, CLOTH],
      [1.45, 1.5, 1.1, 0.6, 0.4, WOOD],
    ],
  },
  bedroom: {
    width: 3.6,
    pieces: [
      [1.4, 0.15, 1.6, 2, 0.5, '#3B6FB6'],
      [1.5, 0.25, 1.4, 0.4, 0.62, WHITE],
      [3.05, 0.15, 0.4, 0.4, 0.5, WOOD],
    ],
  },
  kitchen: {
    width: 3,
    ground: '#C9CED1',
    pieces: [
      [0.15, 0.15, 1.9, 0.6, 0.9, WHITE],
      [2.1, 0.15, 0.7, 0.65, 1.5, STONE],
      [1.2, 1.6, 0.9, 0.8, 0.75, WOOD],
    ],
  },
  bathroom: {
    width: 2.4,
    ground: '#A9C7D2',
    pieces: [
      [0.15, 0.15, 1.5, 0.7, 0.55, WHITE],
      [1.8, 0.15, 0.4, 0.6, 0.42, WHITE],
    ],
  },
  dining_room: { width: 3.2, pieces: [TABLE] },
  office: { width: 3, pieces: [TABLE] },
  laundry: { width: 2.2, ground: '#C9CED1', pieces: [[0.15, 0.15, 1.3, 0.6, 0.85, WHITE]] },
  garage: { width: 4, ground: STONE, pieces: [] },
  patio: { width: 3.2, ground: STONE, isOutside: true, pieces: [TABLE] },
  front_yard: { width: 4, ground: GRASS, isOutside: true, pieces: [] },
  back_yard: { width: 4, ground: GRASS, isOutside: true, pieces: [] },
};
const kindOf = ({ category }: PlannedRoom) =>
  (Object.hasOwn(KINDS, category) && KINDS[category]) || { width: 2.4, pieces: [] };
const widthOf = (rooms: readonly PlannedRoom[]) => rooms.reduce((sum, room) => sum + kindOf(room).width, 0);

const DEPTH = 3.4;
const SLAB = 0.08;
/** Walls are cut off as in an architect's model, so that people see into the rooms. */
const WALL = { height: 1.2, thickness: 0.07, color: '#E9E4DA' };
/** Each wall has its door this far from the room's left or far side. */
const DOOR = { width: 0.85, inRow: 2.3, betweenRows: 0.35 };
const BETWEEN_FLOORS = 1.5;

/** Lays out the rooms of each floor in two rows, and the floors side by side. */
export function layOutRooms(rooms: readonly PlannedRoom[]): LaidOutRoom[] {
  const floors = [...new Set(rooms.map(({ floor }) => floor || 1))].sort((a, b) => a - b);
  let left = 0;
  return floors.flatMap((floor) => {
    const onFloor = rooms.filter((room) => (room.floor || 1) === floor);
    const half = Math.ceil(onFloor.length / 2);
    const rows = [onFloor.slice(0, half), onFloor.slice(half)];
    const width = Math.max(...rows.map(widthOf));
    const laidOut = rows.flatMap((row, index) => layOutRow(row, left, index, width));
    left += width + BETWEEN_FLOORS;
    return laidOut;
  });
}

/** Doors join neighbours, and the first rooms of both rows. The last row's first room also leads outside. */
function layOutRow(
  row: readonly PlannedRoom[],
  left: number,
  rowIndex: number,
  rowWidth: number,
): LaidOutRoom[] {
  const stretch = rowWidth / widthOf(row);
  return row.map((room, index) => {
    const { ground = '#C2A383', pieces, isOutside } = kindOf(room);
    const width = kindOf(room).width * stretch;
    const x = left + widthOf(row.slice(0, index)) * stretch;
    const z = rowIndex * DEPTH;
    const { thickness, height, color } = WALL;
    const across = (at: number, hasDoor: boolean) =>
      spans(width, hasDoor && DOOR.betweenRows).map(([from, length]): Piece => [
        from,
        at,
        length,
        thickness,
        height,
        color,
      ]);
    const along = (at: number, hasDoor: boolean) =>
      spans(DEPTH, hasDoor && DOOR.inRow).map(([from, length]): Piece => [
        at,
        from,
        thickness,
        length,
        height,
        color,
      ]);
    const walls = [
      ...across(0, index === 0 && rowIndex > 0),
      ...across(DEPTH - thickness, index === 0),
      ...along(0, index > 0),
      ...along(width - thickness, index < row.length - 1),
    ];
    const standing = [...(isOutside ? [] : walls), ...pieces].map(
      ([dx, dz, width, depth, height, color]): Box => ({
        corner: [x + dx, SLAB, z + dz],
        size: [width, height, depth],
        color,
      }),
    );
    return {
      ...room,
      boxes: [{ corner: [x, 0, z], size: [width, SLAB, DEPTH], color: ground }, ...standing],
    };
  });
}

/** What is left of a wall beside its door. */
function spans(length: number, door: number | false): [from: number, length: number][] {
  if (door === false) return [[0, length]];
  return [
    [0, door],
    [door + DOOR.width, length - door - DOOR.width],
  ];
}
