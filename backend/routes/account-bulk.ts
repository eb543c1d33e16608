import { z } from 'zod';
import { exportChecklists, importChecklists } from '../bulk/checklists-sheet.ts';
import { exportInventory, importInventory } from '../bulk/inventory-sheet.ts';
import { exportReservations, importReservations } from '../bulk/reservations-sheet.ts';
import { body, fail, id, text, type App } from '../http.ts';
import { query } from '../query.ts';
import { signedInAsAdmin } from '../session.ts';
import type { Store } from '../store.ts';

const exporters = {
  address_tasks: exportChecklists,
  room_objects: exportInventory,
  guest_reservations: exportReservations,
};

const wish = z.object({
  scope: z.enum(['address_tasks', 'room_objects', 'guest_reservations']),
  file_format: z.literal('csv'),
});

const upload = wish.extend({
  url: text,
  options: z
    .object({
      guest_reservation_source_type_id: z.union([z.literal(''), id]).nullish(),
      replace_reservation_from_all_sources: z.boolean().default(false),
      room_objects: z.object({ update_all_addresses: z.boolean().default(false) }).prefault({}),
    })
    .prefault({}),
});

export default function (app: App): void {
  app.get('/api/v1/customer/export-data', (c) => {
    const session = signedInAsAdmin(c);
    return c.json({ csv_data: exporters[query(c, wish).scope](session) });
  });

  app.post('/api/v1/customer/import-data', async (c) => {
    const session = signedInAsAdmin(c);
    const { scope, url, options } = await body(c, upload);
    const file = readUpload(session.store, url);
    session.store.transaction(() => {
      if (scope === 'address_tasks') importChecklists(session, file);
      else if (scope === 'room_objects') importInventory(c.var, session, file, options.room_objects);
      else importReservations(c.var, session, file, options);
    });
    return c.json({});
  });
}

/** Reads an upload from the local store, whatever host the address names. */
function readUpload(store: Store, url: string): string {
  const path = URL.parse(url, 'http://localhost')?.pathname ?? '';
  try {
    const file = store.file(decodeURIComponent(path));
    if (file) return new TextDecoder('utf-8', { fatal: true }).decode(file.body);
  } catch {
    fail(422, 'This file cannot be read. Please save it as CSV in UTF-8.');
  }
  fail(422, 'This file has not been uploaded.');
}
