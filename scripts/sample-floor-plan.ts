/** Makes the floor plan that the Overview shows for a property without one. */
import { mkdirSync, writeFileSync } from 'node:fs';
import { layOutRooms } from '../src/overview/floor-plan/room-layout.ts';
import { writeUsdz } from '../src/overview/floor-plan/write-usdz.ts';

const FOLDER = 'generated/floor-plan';

export async function writeSampleFloorPlan(): Promise<void> {
  const kinds = ['bedroom', 'bathroom', 'living_room', 'kitchen'];
  const rooms = layOutRooms(kinds.map((category) => ({ name: category, floor: 1, category })));
  mkdirSync(FOLDER, { recursive: true });
  writeFileSync(`${FOLDER}/sample-floorplan.usdz`, await writeUsdz(rooms));
}
