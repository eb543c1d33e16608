/*
 * Passes requests for AI help on to the language model and live model modules. Each route wants a
 * signed-in caller and reduces the body to the fields it needs before handing them over.
 */
import { z } from 'zod';
import { body, id, limitBody, type App } from '../http.ts';
import { actionPlanFor, suggest } from '../outside/language-model.ts';
import { issueLiveToken } from '../outside/live-model.ts';
import { issueReports } from '../records/issue-report.ts';
import { find } from '../resource.ts';
import { signedIn } from '../session.ts';

const suggestRequest = z.object({
  systemPrompt: z.string(),
  prompt: z.string(),
  responseSchema: z.object({ required: z.array(z.string()).default([]) }),
});

const featureRequest = z.object({
  feature: z.literal('concierge_action_suggestion'),
  data: z.object({ issue_report_id: id }),
});

const liveTokenRequest = z.object({
  config: z.object({
    tools: z.array(z.object({ functionDeclarations: z.array(z.object({ name: z.string() })) })),
  }),
});

export default function (app: App): void {
  // Stands before the chat route so that the limit applies before its body is read.
  app.use('/chat-api/*', limitBody(1, 'This request is too large.'));
  app.post('/chat-api/api/autosuggest', async (c) => {
    signedIn(c);
    return c.json({ result: suggest(await body(c, suggestRequest)) });
  });

  app.post('/api/v1/customer/ephemeral-tokens/gemini', async (c) => {
    signedIn(c);
    const { config } = await body(c, liveTokenRequest);
    // Flattens the names of all tools into one list: tools with a and b, and with c, give a, b, c.
    // Only names are read from the declarations.
    const tools = config.tools.flatMap((tool) => tool.functionDeclarations.map(({ name }) => name));
    return c.json({ token: issueLiveToken(c.var, tools) });
  });

  app.post('/api/v1/customer/ai/trigger-feature', async (c) => {
    const session = signedIn(c);
    const { data } = await body(c, featureRequest);
    // Looks the report up through the session and not by its id alone, which ties it to the
    // caller's account.
    const task = find(session, issueReports, data.issue_report_id);
    return c.json({ data: { concierge_action_suggestions: actionPlanFor(task) } });
  });
}
