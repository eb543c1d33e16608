import { globSync } from 'node:fs';
import { start } from 'node:repl';
import { users } from '../backend/records/account.ts';
import { signIns } from '../backend/samples/samples.ts';
import type { RunningServer } from '../backend/server.ts';

/**
 * Opens a prompt that plays pros, guests and partners at a running back end. The prompt knows each function of
 * `backend/outside/`, with these arguments: `completeJob(backEnd, account, { job_id: 12 })`.
 */
export async function openPrompt(backEnd: RunningServer): Promise<void> {
  const accountOf = (email: string) => backEnd.store.find(users, email)?.account_id;
  const outside = await Promise.all(
    globSync('backend/outside/*.ts').map((file): Promise<object> => import(`../${file}`)),
  );
  const prompt = start({ prompt: '\n> ', ignoreUndefined: true });
  const { context } = prompt;
  Object.assign(context, ...outside, {
    backEnd,
    accountOf,
    /** The account whose pros and guests are played. */
    account: accountOf(signIns[0]!.email),
    /** The account's records of a kind ("pro", "job", "address" …), to find an id. */
    all: (name: string) => backEnd.store.list({ name }, context.account as number),
  });
  prompt.on('exit', () => void backEnd.close());
}
