import assert from 'node:assert/strict';
import type { TestContext } from 'node:test';
import { signIns } from '../samples/samples.ts';
import { startServer, type RunningServer, type ServerOptions } from '../server.ts';

/** A server of the test's own, gone when the test ends. */
export async function start(t: TestContext, options?: ServerOptions): Promise<RunningServer> {
  const server = await startServer(options);
  t.after(() => server.close());
  return server;
}

interface Answer {
  status: number;
  headers: Headers;
  /** Tests look into bodies of every shape. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  body: any;
}

export class Client {
  readonly address: string;
  token: string | undefined;

  constructor({ address }: { address: string }, token?: string) {
    this.address = address;
    this.token = token;
  }

  async send(method: string, path: string, body?: unknown): Promise<Answer> {
    const response = await fetch(`${this.address}/${path}`, {
      method,
      headers: {
        'Content-Type': 'application/json',
        ...(this.token && { Authorization: `Bearer ${this.token}` }),
      },
      body: body === undefined || typeof body === 'string' ? body : JSON.stringify(body),
    });
    const text = await response.text();
    return { status: response.status, headers: response.headers, body: text && JSON.parse(text) };
  }

  /** The body of a request that must succeed. */
  async ask(method: string, path: string, body?: unknown): Promise<Answer['body']> {
    const answer = await this.send(method, path, body);
    assert.ok(answer.status < 300, `${method} ${path}: ${JSON.stringify(answer.body)}`);
    return answer.body;
  }

  get = (path: string) => this.ask('GET', path);
  post = (path: string, body: unknown = {}) => this.ask('POST', path, body);
  put = (path: string, body: unknown) => this.ask('PUT', path, body);
  delete = (path: string) => this.ask('DELETE', path, {});
}

export async function signIn(server: RunningServer, username: string, password: string): Promise<Client> {
  const client = new Client(server);
  const body = { grant_type: 'password', username, password, ...server.clients?.password };
  client.token = (await client.post('api/v1/token', body)).access_token;
  return client;
}

/** Somebody of the sample data, signed in. */
export const signInAs = (server: RunningServer, email: string): Promise<Client> =>
  signIn(server, email, signIns.find((person) => person.email === email)?.password ?? '');

let people = 0;

/** A new account, signed in. */
export async function signUp(
  server: RunningServer,
  customer: object = {},
): Promise<Client & { email: string }> {
  const email = 'email' in customer ? String(customer.email) : `person${++people}@example.com`;
  const application = new Client(server);
  const grant = { grant_type: 'client_credentials', ...server.clients?.client_credentials };
  application.token = (await application.post('api/v1/token', grant)).access_token;
  const person = {
    email,
    password: 'open sesame',
    first_name: 'Ada',
    last_name: 'Moss',
    account_type: 'rental',
  };
  await application.post('api/v1/customers', { customer: { ...person, ...customer } });
  return Object.assign(await signIn(server, email, person.password), { email });
}
