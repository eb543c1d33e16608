/*
 * Measures the main thread's work for one key typed into the last of 20 actions, in a workflow
 * whose webhook example offers 100 outputs. The draft is saved through the API and then opened in
 * the editor, where the list of outputs is brought up before typing starts.
 */
import { actions } from '../../backend/workflows/actions.ts';
import { step } from '../../backend/workflows/templates.ts';
import { triggers } from '../../backend/workflows/triggers.ts';
import { expect, measure, test } from '../support/bench.ts';

test('a workflow of 20 actions with 100 outputs', async ({ page, signIn }) => {
  const account = await signIn();
  // Gives field_0 to field_99, so the last action's text refers to field_19 and field_99.
  const payload = Object.fromEntries(Array.from({ length: 100 }, (_, index) => [`field_${index}`, index]));
  const { id } = await account.post('api/v1/customer/workflows', { name: 'Everything' });
  await account.post('api/v1/customer/workflow-versions/save-draft', {
    workflow_id: id,
    trigger_data: step(triggers.inboundWebhook, { example_payload: JSON.stringify(payload) }),
    actions_data: Array.from({ length: 20 }, (_, index) =>
      step(actions.createTask, {
        title: `Task ${index}`,
        body: `See {{1.field_${index}}} and {{1.field_99}}.`,
      }),
    ),
  });
  await page.goto(`/automations/workflow/${id}/edit`);
  const card = page.getByRole('group', { name: 'Action 20', exact: true });
  const box = card.getByRole('textbox', { name: 'Description' });
  await box.click();
  await card.getByRole('button', { name: /Inbound Webhook/ }).click();
  await expect(card.getByRole('listitem')).toHaveCount(100);
  // The press on the webhook's button took the focus, and the keys below go to whatever holds it.
  await box.focus();

  // The browser draws the letter before the application has done anything, so all work that the key causes is counted.
  const session = await page.context().newCDPSession(page);
  // With threadTicks the durations count the thread's own running time, not the time it waits.
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  // The timeout set within a frame's callback runs after that frame is drawn, so its work is in
  // the total. TaskDuration is a running sum in seconds; the difference of two readings, in
  // milliseconds, is what one key cost.
  const work = async () => {
    await page.evaluate(() => new Promise((done) => requestAnimationFrame(() => setTimeout(done))));
    const { metrics } = await session.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000;
  };
  await measure('A key in its last action', 16, async () => {
    const before = await work();
    await page.keyboard.press('x');
    return (await work()) - before;
  });
  // Shows that the keys reached this box.
  await expect(box).toContainText('xxxxx');
});
