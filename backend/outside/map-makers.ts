import { now } from '../clock.ts';
import type { BackEnd } from '../http.ts';
import { addresses, propertyName } from '../records/address.ts';
import { mapRenders, mapRequests, type MapRender } from '../records/map-request.ts';
import { notify } from '../records/notification.ts';
import type { Stored } from '../store.ts';

/** Finishes a map request as the platform does: adds a render, and tells the customer. */
export function finishMapRequest(backEnd: BackEnd, account: number, requestId: number): Stored<MapRender> {
  const { store } = backEnd;
  const request = store.get(mapRequests, account, requestId);
  if (request?.state !== 'pending') throw new Error(`No map request ${requestId} is waiting.`);
  const { address_id, lot_outline_points } = request;
  const property = store.get(addresses, account, address_id);
  return store.transaction(() => {
    store.update(mapRequests, account, requestId, { state: 'finished' });
    notify(backEnd, account, {
      address_id,
      title: `The map of ${propertyName(property)} is done.`,
      template_key: 'customer.address_map_finished',
      page_data: { name: 'no_page', data: {} },
    });
    return store.create(mapRenders, account, {
      address_id,
      address_map_request_id: requestId,
      image_url: request.satellite_image_s3_url,
      lot_outline_points,
      created_at: now(),
    });
  });
}
