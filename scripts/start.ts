/** Builds the application if its code has changed, and serves it with the local back end and sample data. */
import { parseArgs } from 'node:util';
import { signIns } from '../backend/samples/samples.ts';
import { startServer } from '../backend/server.ts';
import { build } from './build.ts';
import { main } from './main.ts';
import { openPrompt } from './play.ts';
import { clientsOf, readSettings } from './settings.ts';

await main(async () => {
  const { values } = parseArgs({
    options: {
      port: { type: 'string', default: process.env.PORT ?? '4200' },
      data: { type: 'string', default: '.data/backend.sqlite' },
      play: { type: 'boolean', default: false },
    },
  });
  await build();
  const server = await startServer({
    port: Number(values.port),
    data: values.data,
    static: 'dist',
    samples: true,
    clients: clientsOf(readSettings()),
  });
  console.log(`\nThe application runs at ${server.address}\nSign in as`);
  for (const { email, password, accountType, role } of signIns) {
    console.log(`  ${email.padEnd(28)}${password}    ${accountType}, ${role}`);
  }
  for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => void server.close());
  if (values.play) await openPrompt(server);
});
