import { spawn } from 'node:child_process';

/** A test's own local back end, with sample data. All calls of the application go there. */
export interface TestBackEnd {
  /** Returns the calls since `takeCalls` ran last, such as "GET api/v1/customer/me". */
  takeCalls(): string[];
  /** Changes data without the application's knowledge, as another device would. */
  send(method: string, path: string, body?: unknown): Promise<void>;
  /** Lets the application's next write arrive, but loses the answer. */
  loseNextAnswer(): void;
  stop(): void;
}

/**
 * Starts the back end and signs in to a sample account. Call it before the application's services are made. With
 * `dataFile`, the back end keeps its records in that file, and a test can play people from outside.
 */
export async function startBackEnd(email = 'rental@example.com', dataFile?: string): Promise<TestBackEnd> {
  const data = dataFile ? ['--data', dataFile] : ['--memory'];
  const server = spawn(process.execPath, ['backend/main.ts', ...data, '--samples', '--port', '0']);
  const address = await new Promise<string>((resolve, reject) => {
    server.stdout.on('data', (text) => resolve(`${/http:\S+/.exec(String(text))?.[0]}/`));
    server.stderr.on('data', (text) => reject(new Error(String(text))));
  });

  const calls: string[] = [];
  let isLosing = false;
  const { fetch } = globalThis;
  vi.stubGlobal('fetch', async (target: string, init: RequestInit = {}) => {
    const path = target.replace(`${location.origin}/`, '');
    calls.push(`${init.method ?? 'GET'} ${path.replace(/\?.*/, '')}`);
    const answer = await fetch(address + path, init);
    if (!isLosing || (init.method ?? 'GET') === 'GET') return answer;
    isLosing = false;
    throw new TypeError('Failed to fetch');
  });

  let token = '';
  const send = async (method: string, path: string, body?: unknown) => {
    const headers = {
      'Content-Type': 'application/json',
      ...(token && { Authorization: `Bearer ${token}` }),
    };
    const response = await fetch(address + path, { method, headers, body: JSON.stringify(body) });
    const text = await response.text();
    if (!response.ok) throw new Error(`${method} ${path}: ${text}`);
    return (text ? JSON.parse(text) : null) as { access_token?: string };
  };
  const credentials = { grant_type: 'password', username: email, password: 'welcome home' };
  token = (await send('POST', 'api/v1/token', credentials)).access_token ?? '';
  localStorage.setItem('vesk_token', token);
  localStorage.setItem('vesk_token_type', 'Bearer');

  return {
    takeCalls: () => calls.splice(0),
    loseNextAnswer: () => (isLosing = true),
    send: async (method, path, body) => void (await send(method, path, body)),
    stop: () => {
      server.kill();
      vi.unstubAllGlobals();
      localStorage.clear();
    },
  };
}
