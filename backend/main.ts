import { parseArgs } from 'node:util';
import { startServer } from './server.ts';

const help = `Starts the local back end.

  --port NUMBER   the port to listen on (4200)
  --host NAME     the address to listen on (127.0.0.1: this machine only)
  --data FILE     where the data lie (.data/backend.sqlite)
  --memory        keep nothing
  --static DIR    serve the built application, too
  --samples       fill an empty store with sample data
  --public URL    where people reach the application, for links in mails (this server's address)

Uploads must be signed with the key pair in VESK_AWS_ACCESS_KEY_ID and VESK_AWS_SECRET_ACCESS_KEY.`;

try {
  const { values } = parseArgs({
    options: {
      port: { type: 'string', default: '4200' },
      host: { type: 'string', default: '127.0.0.1' },
      data: { type: 'string', default: '.data/backend.sqlite' },
      memory: { type: 'boolean', default: false },
      static: { type: 'string' },
      samples: { type: 'boolean', default: false },
      public: { type: 'string' },
      help: { type: 'boolean', default: false },
    },
  });
  if (values.help) {
    console.log(help);
  } else {
    const { VESK_AWS_ACCESS_KEY_ID: accessKeyId, VESK_AWS_SECRET_ACCESS_KEY: secretAccessKey } = process.env;
    const server = await startServer({
      port: Number(values.port),
      host: values.host,
      data: values.memory ? undefined : values.data,
      static: values.static,
      samples: values.samples,
      publicAddress: values.public && new URL(values.public).origin,
      clients: accessKeyId && secretAccessKey ? { uploads: { accessKeyId, secretAccessKey } } : undefined,
    });
    console.log(`The back end runs at ${server.address}`);
    for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => void server.close());
  }
} catch (error) {
  console.error((error as Error).message);
  process.exitCode = 1;
}
