import type { BackEnd } from '../http.ts';
import { run, runningWorkflows } from './running.ts';
import { triggers } from './triggers.ts';

export const webhookPath = '/api/v1/workflow-webhooks';

/** The address at which workflows of the account receive webhooks. The workflow's token follows it. */
export const webhookAddress = (server: string, account: number): string =>
  `${server}${webhookPath}/${account}/`;

/** The end of the e-mail addresses for workflows of the account. The workflow's prefix precedes it. */
export const emailSuffix = (account: number): string => `.${account}@workflows.example.com`;

/** Starts the workflows with this token. Returns whether there was one. */
export function receiveWebhook(backEnd: BackEnd, account: number, token: string, payload: unknown): boolean {
  const listening = runningWorkflows(backEnd.store, account, triggers.inboundWebhook).filter(
    ({ version }) => version.trigger.input_values['token'] === token,
  );
  for (const workflow of listening) run(backEnd, workflow, { outputs: payload });
  return listening.length > 0;
}
