import type { BackEnd } from '../http.ts';
import { accounts } from '../records/account.ts';
import { platform } from '../store.ts';
import { emailSuffix } from '../workflows/inbound.ts';
import { run, runningWorkflows } from '../workflows/running.ts';
import type { StepType } from '../workflows/step-type.ts';
import { asText } from '../workflows/texts.ts';
import { triggers } from '../workflows/triggers.ts';

const ofAllAccounts = ({ store }: BackEnd, trigger: StepType) =>
  store.ids(accounts, platform).flatMap((account) => runningWorkflows(store, account, trigger));

/** Plays the platform's mail server: delivers a mail, which starts the workflows with this address. */
export function receiveWorkflowMail(
  backEnd: BackEnd,
  { to, ...email }: { to: string; from: string; subject: string; text: string },
): void {
  for (const running of ofAllAccounts(backEnd, triggers.inboundEmail)) {
    const address =
      asText(running.version.trigger.input_values['email_prefix']) + emailSuffix(running.account);
    if (address.toLowerCase() === to.toLowerCase()) run(backEnd, running, { outputs: { email } });
  }
}
