/*
 * Serves the maintenance plans of a customer and the suggestions that can be accepted or rejected.
 * Creating and replacing a plan use the same schema and then the same check against the session,
 * so both refuse the same input. A plan is looked up through the session before it is changed or
 * removed, and both answers to a suggestion end in one shared function.
 */
import { z } from 'zod';
import { body, fail, id, optionalText, requiredName, type App } from '../http.ts';
import { checkProperty, dayOrMoment, propertyId } from '../maintenance/input.ts';
import { answerSuggestion, showSuggestion, suggestions } from '../maintenance/suggestions.ts';
import { showPlan } from '../maintenance/views.ts';
import { items } from '../records/item.ts';
import { maintenancePlans, planUnits } from '../records/maintenance-plan.ts';
import { find, sendList } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';

const plans = '/api/v1/customer/maintenance-plans';
const one = `${plans}/:id{[0-9]+}`;
const suggested = '/api/v1/customer/maintenance-suggestions';

const noName = 'Please enter a title';
const noNumber = 'Please choose a number from 1 to 50.';

const writtenPlan = z.object({
  name: requiredName(noName),
  description: optionalText,
  address_id: propertyId,
  room_object_id: id.nullish(),
  next_do_date: dayOrMoment,
  frequency_number: z.int(noNumber).min(1, noNumber).max(50, noNumber),
  frequency: z.enum(planUnits, 'Please choose a timeframe.'),
});

/**
 * The fields that set when a plan falls due. A replacement that alters one of them also resets
 * `counted_from`.
 */
const rhythm = ['next_do_date', 'frequency_number', 'frequency'] as const;

function checked(session: Session, { description, room_object_id, ...plan }: z.output<typeof writtenPlan>) {
  checkProperty(session, plan.address_id);
  // An item the session cannot find yields undefined, which differs from the address, so it is
  // refused just like an item at another property.
  if (room_object_id && session.get(items, room_object_id)?.address_id !== plan.address_id)
    fail(422, 'This item is not at the property of the task.');
  // Omitted and empty values both become null, so replacing a plan without naming an item clears
  // the earlier item instead of leaving it in place.
  return { ...plan, description: description || null, room_object_id: room_object_id ?? null };
}

export default function (app: App): void {
  app.get(plans, (c) => {
    const session = signedIn(c);
    return sendList(c, session, session.list(maintenancePlans), { view: showPlan });
  });

  app.post(plans, async (c) => {
    const session = signedIn(c);
    const plan = { ...checked(session, await body(c, writtenPlan)), served_days: [] };
    return c.json(showPlan(session.store.create(maintenancePlans, session.account.id, plan), session));
  });

  app.put(one, async (c) => {
    const session = signedIn(c);
    const written = await body(c, writtenPlan);
    const before = find(session, maintenancePlans, c.req.param('id'));
    const after = checked(session, written);
    // Going from every 2 to every 3 units makes this false, and `counted_from` is set to null. If
    // only the title changes, the key is left out of the update altogether.
    const keepsDays = rhythm.every((name) => after[name] === before[name]);
    const changed = { ...after, ...(!keepsDays && { counted_from: null }) };
    session.store.update(maintenancePlans, session.account.id, before.id, changed);
    // Reads the plan again, because `changed` holds only the written fields and not the whole
    // record.
    return c.json(showPlan(find(session, maintenancePlans, before.id), session));
  });

  app.delete(one, (c) => {
    const session = signedIn(c);
    const { id } = find(session, maintenancePlans, c.req.param('id'));
    session.store.remove(maintenancePlans, session.account.id, id);
    return c.body(null, 204);
  });

  app.get(suggested, (c) => {
    const session = signedIn(c);
    return sendList(c, session, suggestions(session), { view: showSuggestion });
  });

  app.post(`${suggested}/:id{[0-9]+}/accept`, async (c) => {
    const session = signedIn(c);
    const { accept_as } = await body(c, z.object({ accept_as: z.enum(['one_time', 'recurring']) }));
    answerSuggestion(c.var, session, Number(c.req.param('id')), accept_as);
    return c.json({});
  });

  app.post(`${suggested}/:id{[0-9]+}/reject`, (c) => {
    answerSuggestion(c.var, signedIn(c), Number(c.req.param('id')), 'rejected');
    return c.json({});
  });
}
