/*
 * Offers goal types, records which of them an account has chosen, and tracks the steps under each
 * goal. Handlers that touch an account's records take the session first and work within that
 * account. The state of a goal is worked out from its steps whenever the goals are listed, so
 * marking a step as done changes only that step.
 */
import { z } from 'zod';
import type { UserGoal } from '../../src/onboarding/shared/user-goal.ts';
import { body, id, text, type App } from '../http.ts';
import { addOwnStep, chooseGoal, goals, goalSteps, goalTypes } from '../records/goal.ts';
import { find } from '../resource.ts';
import { signedIn } from '../session.ts';

export default function (app: App): void {
  app.get('/api/v1/customer/user-goal-types', (c) =>
    c.json(
      goalTypes.map(({ id, title, steps }) => ({
        id,
        title,
        user_goal_type_steps: steps.map(([title, description]) => ({ title, description })),
      })),
    ),
  );

  app.get('/api/v1/customer/user-goals', (c) => {
    const session = signedIn(c);
    const steps = Map.groupBy(session.list(goalSteps), (step) => step.goal_id);
    return c.json(
      session.list(goals).map((goal): UserGoal => {
        // A goal without steps gets an empty list, and `every` is true for an empty list, so its
        // state is done. With one step done and one open, it is open.
        const own = steps.get(goal.id) ?? [];
        return {
          id: goal.id,
          chosen: goal.chosen,
          state: own.every((step) => step.state === 'done') ? 'done' : 'open',
          user_goal_type: { id: goal.user_goal_type_id, title: goal.title },
          user_goal_steps: own,
        };
      }),
    );
  });

  app.post('/api/v1/customer/user-goals/create-many', async (c) => {
    const { store, account } = signedIn(c);
    const choice = z.object({ user_goal_type_id: id, chosen: z.boolean() });
    const { user_goals } = await body(c, z.object({ user_goals: z.array(choice) }));
    // One transaction for the whole list: if the third choice fails, the first two are not kept
    // either.
    store.transaction(() => {
      for (const { user_goal_type_id, chosen } of user_goals) {
        chooseGoal(store, account.id, user_goal_type_id, chosen);
      }
    });
    return c.json({});
  });

  app.put('/api/v1/customer/user-goals/:id{[0-9]+}', async (c) => {
    const session = signedIn(c);
    const { chosen } = await body(c, z.object({ chosen: z.boolean() }));
    const { id } = find(session, goals, c.req.param('id'));
    session.store.update(goals, session.account.id, id, { chosen });
    return c.json({});
  });

  app.post('/api/v1/customer/user-goal-steps/:id{[0-9]+}/mark-as-done', (c) => {
    const session = signedIn(c);
    const { id } = find(session, goalSteps, c.req.param('id'));
    session.store.update(goalSteps, session.account.id, id, { state: 'done' });
    return c.json({});
  });

  app.post('/api/v1/customer/user-goal-steps/advanced', async (c) => {
    const { store, account } = signedIn(c);
    const step = await body(c, z.object({ title: text, description: text.min(1) }));
    return c.json(addOwnStep(store, account.id, step));
  });
}
