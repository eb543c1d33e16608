import type { BackEnd } from '../http.ts';
import { run, runningWorkflows } from './running.ts';
import { triggers } from './triggers.ts';

export const webhookPath = '/api/v1/workflow-webhooks';

/** A workflow's token goes behind it. */
export const webhookAddress = (server: string, account: number): string =>
  `${server}${webhookPath}/${account}/`;

/** A workflow's prefix goes before it. */
export const emailSuffix = (account: number): string => `.${account}@workflows.example.com`;

/** Tells whether a workflow has listened. */
export function receiveWebhook(backEnd: BackEnd, account: number, token: string, payload: unknown): boolean {
  const listening = runningWorkflows(backEnd.store, account, triggers.inboundWebhook).filter(
    ({ version }) => version.trigger.input_values['token'] === token,
  );
  for (const workflow of listening) run(backEnd, workflow, { outputs: payload });
  return listening.length > 0;
}
