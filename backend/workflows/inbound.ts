import type { BackEnd } from '../http.ts';
import { run, runningWorkflows } from './running.ts';
import { triggers } from './triggers.ts';

export const webhookPath = '/api/v1/workflow-webhooks';

/** The start of a workflow's webhook address, which ends with the workflow's token. */
export const webhookAddress = (server: string, account: number): string =>
  `${server}${webhookPath}/${account}/`;

/** The end of a workflow's e-mail address, which begins with the workflow's prefix. */
export const emailSuffix = (account: number): string => `.${account}@workflows.example.com`;

/** Starts the workflows with this token. Returns whether there was one. */
export function receiveWebhook(backEnd: BackEnd, account: number, token: string, payload: unknown): boolean {
  const listening = runningWorkflows(backEnd.store, account, triggers.inboundWebhook).filter(
    ({ version }) => version.trigger.input_values['token'] === token,
  );
  for (const workflow of listening) run(backEnd, workflow, { outputs: payload });
  return listening.length > 0;
}
