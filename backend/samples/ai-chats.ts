import { at } from '../clock.ts';
import { assistantWrites, escalate, openItem } from '../concierge/tickets.ts';
import { cardRequest, personWillAnswer, ownPros } from '../outside/assistant-answers.ts';
import { askForCard } from '../outside/concierge.ts';
import { standInNote } from '../outside/language-model.ts';
import { Sample } from '../sample.ts';
import { Session } from '../session.ts';
import { sampleAccounts } from './account.ts';
import { hoursAgo } from './place.ts';
import { samplePros } from './pros.ts';

/** Chats of the rental account with the assistant. */
export const sampleChats = new Sample((context) => {
  const { store, need } = context;
  const { account_id, id: user_id } = need(sampleAccounts).rental;
  need(samplePros);

  function chat(subject: string, body: string, hours: number, answer: (chat: number) => string) {
    const item = at(hoursAgo(hours), () =>
      openItem(context, account_id, { type: 'support.other', data: { subject, body } }),
    );
    const content = `${answer(item.id)}\n\n(${standInNote})`;
    at(hoursAgo(hours - 0.01), () => assistantWrites(context, account_id, item.id, { content }));
    return item;
  }

  const asker = new Session(store, '', { account_id, user_id });
  return {
    // The newest of all requests: the chat page opens it, and the first message there gets an answer.
    answered: chat('Who are my pros?', 'Who are my pros?', 1, () => ownPros(asker)),
    escalated: chat('A broken gate', 'The gate is broken. I would like to talk to a person.', 30, (id) => {
      escalate(context, account_id, id);
      return personWillAnswer;
    }),
    withExpiredLink: chat('My first cleaning', 'Book my first cleaning.', 24 * 60, (concierge_item_id) => {
      const expires_at = hoursAgo(24 * 53);
      return cardRequest(askForCard(context, account_id, { concierge_item_id, expires_at }).uuid);
    }),
  };
});
