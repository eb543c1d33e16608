import { DateTime } from 'luxon';
import { at } from '../clock.ts';
import { isoDate } from '../jobs/times.ts';
import { workflows, type InputValues } from '../records/workflow.ts';
import { timedChange } from '../timed-change.ts';
import { run, runningWorkflows } from './running.ts';
import { asText } from './texts.ts';
import { triggers } from './triggers.ts';

/** The trigger's next time after now, or its last one until now. */
function hourOf(
  { time_of_day, timezone, trigger_on_weekends }: InputValues,
  which: 'next' | 'last',
): DateTime {
  const now = DateTime.now().setZone(asText(timezone)).setLocale('en-US');
  const step = { days: which === 'next' ? 1 : -1 };
  const rests = ({ weekday }: DateTime) => weekday > 5 && asText(trigger_on_weekends) === 'false';
  let hour = now.startOf('day').set({ hour: Number(time_of_day) });
  while (hour > now !== (which === 'next') || rests(hour)) hour = hour.plus(step);
  return hour;
}

/** Runs a daily workflow at its hour. If nobody used the account for several days, it runs once for all of them. */
export const workflowsRunDaily = timedChange({
  kind: workflows,
  due({ store }, account, { id }) {
    const running = runningWorkflows(store, account, triggers.everyDay).find(
      ({ workflow }) => workflow.id === id,
    );
    return running && hourOf(running.version.trigger.input_values, 'next').toMillis();
  },
  run(backEnd, account, { id }) {
    const { store } = backEnd;
    const running = runningWorkflows(store, account, triggers.everyDay).find(
      ({ workflow }) => workflow.id === id,
    );
    if (!running) return;
    const hour = hourOf(running.version.trigger.input_values, 'last');
    const outputs = { date: isoDate(hour), weekday: hour.weekdayLong };
    at(hour.toMillis(), () => run(backEnd, running, { at: hour, outputs }));
    // Makes `due` run again, which finds the next hour.
    store.update(workflows, account, id, {});
  },
  isForNow: true,
});
