import assert from 'node:assert/strict';
import { test } from 'node:test';
import { signInAs, start } from './client.ts';

test('a query is honoured or refused, never ignored', async (t) => {
  const owner = await signInAs(await start(t, { samples: true }), 'rental@example.com');
  const [first, second] = await owner.get('api/v1/customer/addresses');

  const refused = [
    'room-objects?filters[valueOf]=x',
    'room-objects?filters[period[start_date]]=2030-01-01',
    'room-objects?filters[address_id][from]=1',
    'room-objects?page=-1',
    'calendar-view?filters[period[start_date]]=2030-01-01',
    'calendar-view?filters[address_ids]=1,x',
    'cleanings/history?filters[from_date]=soon',
    `room-object-maintenance-instances/to-do?address_id=${first.id}&upcoming_days=x`,
  ];
  for (const address of refused) {
    const { status, body } = await owner.send('GET', `api/v1/customer/${address}`);
    assert.deepEqual([status, body.error?.code], [422, 422], address);
  }

  const both = [
    `filters[address_ids]=${first.id},${second.id}&filters[from_date]=`,
    `filters[address_ids][]=${first.id}&filters[address_ids][]=${second.id}`,
    `filters%5Baddress_id%5D=${first.id}&filters%5Baddress_id%5D=${second.id}&filters[from_date]=2020-01-01`,
  ];
  for (const query of both) {
    const past: { address_id: number }[] = await owner.get(`api/v1/customer/cleanings/history?${query}`);
    assert.deepEqual(new Set(past.map((job) => job.address_id)), new Set([first.id, second.id]), query);
  }
  assert.deepEqual(await owner.get('api/v1/customer/cleanings/history?filters[until_date]=2020-01-01'), []);
});
