import assert from 'node:assert/strict';
import { test, type TestContext } from 'node:test';
import { finishMapRequest } from '../outside/map-makers.ts';
import { notifications } from '../records/notification.ts';
import { signUp, start } from './client.ts';

const requests = 'api/v1/customer/genome/address-map-requests';
const home = { address1: '1 Elm Street', city: 'Austin', zip: '78701', add_state: 'TX', country_code: 'US' };

async function setUp(t: TestContext) {
  const server = await start(t);
  const owner = await signUp(server);
  const { id: address_id } = await owner.post('api/v1/customer/addresses', home);
  const request = {
    address_id,
    house_floor_count: 1,
    satellite_image_s3_url: 'https://files.example/map',
    lot_outline_points: [
      [0, 0],
      [90, 0],
      [90, 90],
    ],
    house_tour_video_s3_url: '',
  };
  return { server, owner, request, listed: () => owner.get(`${requests}/?address_id=${address_id}`) };
}

test('a map request can be changed, and ends with a map and a notification', async (t) => {
  const { server, owner, request, listed } = await setUp(t);
  const { id } = await owner.post(requests, request);
  await owner.put(`${requests}/${id}`, { house_tour_video_s3_url: 'https://files.example/tour' });
  assert.partialDeepStrictEqual(await listed(), [
    { ...request, house_tour_video_s3_url: 'https://files.example/tour' },
  ]);

  const { id: account } = (await owner.get('api/v1/customer/me')).customer_account;
  finishMapRequest(server, account, id);
  const renders = await owner.get(
    `api/v1/customer/genome/address-map-renders/?address_id=${request.address_id}`,
  );
  assert.partialDeepStrictEqual(renders, [{ address_map_request_id: id }]);
  assert.partialDeepStrictEqual(server.store.list(notifications, account), [
    { title: 'The map of 1 Elm Street is done.' },
  ]);
});

test('what is refused changes nothing', async (t) => {
  const { server, owner, request, listed } = await setUp(t);
  const stranger = await signUp(server);
  const { id } = await owner.post(requests, request);
  await owner.post(`${requests}/${id}/deactivate`);
  const before = await listed();
  const answers = [
    await owner.send('POST', requests, {
      ...request,
      lot_outline_points: request.lot_outline_points.slice(1),
    }),
    await owner.send('PUT', `${requests}/${id}`, { house_floor_count: 2 }),
    await stranger.send('POST', requests, request),
    await stranger.send('GET', `${requests}?address_id=${request.address_id}`),
  ];
  assert.deepEqual(
    answers.map(({ status }) => status),
    [422, 422, 404, 404],
  );
  assert.deepEqual(await listed(), before);
});
