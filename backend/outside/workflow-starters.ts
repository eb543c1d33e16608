import { DateTime } from 'luxon';
import type { BackEnd } from '../http.ts';
import { isoDate } from '../jobs/times.ts';
import { accounts } from '../records/account.ts';
import { workflows } from '../records/workflow.ts';
import { platform } from '../store.ts';
import { emailSuffix } from '../workflows/inbound.ts';
import { run, runningWorkflows } from '../workflows/running.ts';
import type { StepType } from '../workflows/step-type.ts';
import { asText } from '../workflows/texts.ts';
import { triggers } from '../workflows/triggers.ts';

// The platform's clock and its mail server.

const ofAllAccounts = ({ store }: BackEnd, trigger: StepType) =>
  store.ids(accounts, platform).flatMap((account) => runningWorkflows(store, account, trigger));

/** Runs the daily workflows whose hour has come, each once a day however often this is called. */
export function runScheduledWorkflows(backEnd: BackEnd, now: Date): void {
  for (const running of ofAllAccounts(backEnd, triggers.everyDay)) {
    const { account, workflow, version } = running;
    const { time_of_day, timezone, trigger_on_weekends } = version.trigger.input_values;
    const at = DateTime.fromJSDate(now, { zone: asText(timezone) }).setLocale('en-US');
    const date = isoDate(at);
    const rests = at.weekday > 5 && asText(trigger_on_weekends) === 'false';
    if (rests || at.hour < Number(time_of_day) || date <= (workflow.last_scheduled_day ?? '')) continue;
    backEnd.store.transaction(() => {
      backEnd.store.update(workflows, account, workflow.id, { last_scheduled_day: date });
      run(backEnd, running, { at, outputs: { date, weekday: at.weekdayLong } });
    });
  }
}

/** A mail arrives. It starts the workflows whose address it is sent to. */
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
