import assert from 'node:assert/strict';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { sendBill } from '../outside/pros.ts';
import { invoices } from '../records/invoice.ts';
import { smartNumbers } from '../records/chat-room.ts';
import { addSamples, sampleEditions } from '../samples/samples.ts';
import { startServer } from '../server.ts';
import { platform } from '../store.ts';
import { signInAs, start } from './client.ts';

test("an additional record doesn't change the samples", async (t) => {
  const [plain, shifted] = [await start(t), await start(t)];
  shifted.store.create(smartNumbers, platform, { number_type: 'guest', phone_number: '+16195550100' });
  const [expected, actual] = await Promise.all(
    [plain, shifted].map(async (server) => {
      await addSamples(server.store);
      const owner = await signInAs(server, 'rental@example.com');
      const past: Record<string, string>[] = await owner.get('api/v1/customer/cleanings/history');
      return {
        jobs: past.map((job) => [job['start_datetime_local'], job['display_address'], job['homekeeper']]),
        bills: server.store.everywhere(invoices).map((bill) => [bill.homekeeper_data.name, bill.amount]),
      };
    }),
  );
  assert.ok(expected?.jobs.length && expected.bills.length);
  assert.deepEqual(actual, expected);
});

test('a data file with older samples says so at the start', async (t) => {
  const folder = mkdtempSync(join(tmpdir(), 'backend-'));
  t.after(() => rmSync(folder, { recursive: true }));
  const options = { data: join(folder, 'data.sqlite'), samples: true };
  const { mock: warnings } = t.mock.method(console, 'warn', () => undefined);

  await (await startServer(options)).close();
  const again = await startServer(options);
  for (const id of again.store.ids(sampleEditions, platform)) {
    again.store.update(sampleEditions, platform, id, { hash: 'of other files' });
  }
  await again.close();
  assert.equal(warnings.callCount(), 0);

  await (await startServer(options)).close();
  assert.match(String(warnings.calls[0]?.arguments[0]), /data\.sqlite holds older sample data/);
});

test("a pro's bill counts as unpaid at its property", async (t) => {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'home@example.com');
  const { id: account } = await owner.get('api/v1/customer/me');
  const [pro] = await owner.get('api/v1/customer/homekeepers');
  const properties = 'api/v1/customer/addresses?includes=unpaid_invoices_count';
  const [before] = await owner.get(properties);

  sendBill(server, account, { homekeeper_id: pro.id, address_id: before.id, amount: 9000 });
  const [after] = await owner.get(properties);
  assert.equal(after.unpaid_invoices_count, before.unpaid_invoices_count + 1);
});
