import { layOutRooms } from '../../src/overview/floor-plan/room-layout.ts';
import { writeUsdz } from '../../src/overview/floor-plan/write-usdz.ts';
import { fileAddress } from '../outside/object-storage.ts';
import { addresses } from '../records/address.ts';
import { Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { sampleProperties } from './properties.ts';

const kinds = ['bedroom', 'bathroom', 'bedroom', 'living_room', 'kitchen', 'patio'];
// The transaction that adds the samples can't wait, so the scan is made in advance.
const model = await writeUsdz(layOutRooms(kinds.map((category) => ({ name: category, floor: 1, category }))));

/** The scan of North Park Bungalow. */
export const sampleFloorPlans = new Sample(({ store, need }) => {
  const { account_id } = need(sampleAccounts).rental;
  const { northParkBungalow } = need(sampleProperties).rental;
  const usdz_url = fileAddress(`samples/addresses/${northParkBungalow.id}/scans/scan.usdz`);
  store.saveFile(usdz_url, { type: 'model/vnd.usdz+zip', metadata: {}, body: model });
  store.update(addresses, account_id, northParkBungalow.id, { usdz_url });
});
