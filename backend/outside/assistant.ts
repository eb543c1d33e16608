import { setImmediate, setTimeout } from 'node:timers/promises';
import {
  askerOf,
  assistantWrites,
  commentsOf,
  escalate,
  findTicket,
  setAgentStatus,
  type TicketItem,
} from '../concierge/tickets.ts';
import type { BackEnd } from '../http.ts';
import { conciergeItems } from '../records/concierge-item.ts';
import type { ActionLink } from '../records/shared-link.ts';
import { Session } from '../session.ts';
import type { Store } from '../store.ts';
import { answerTo, cardConfirmation, type Answer } from './assistant-answers.ts';
import { standInNote } from './language-model.ts';

// Plays the platform's assistant. Like the real one, it goes on working after the request that woke it is answered.

/** How long the assistant thinks, in ms. The page first gets the answer to its own request. */
const thinkingTime = 250;

interface Desk {
  /** Resolves once the assistant may answer. Only for tests. */
  hold?: Promise<void>;
  /** The last turn of each chat, for which the next turn waits. */
  turns: Map<number, Promise<void>>;
}

const desks = new WeakMap<Store, Desk>();

function deskOf(store: Store): Desk {
  if (!desks.has(store)) desks.set(store, { turns: new Map() });
  return desks.get(store) as Desk;
}

/** For tests: the assistant begins to work, but gives no answer until the returned function is called. */
export function holdAssistant({ store }: BackEnd): () => Promise<void> {
  const { promise, resolve } = Promise.withResolvers<void>();
  deskOf(store).hold = promise;
  return () => {
    resolve();
    return assistantRests({ store });
  };
}

/** For tests: resolves once everything asked so far is answered. */
export async function assistantRests({ store }: Pick<BackEnd, 'store'>): Promise<void> {
  await Promise.all(deskOf(store).turns.values());
}

/** Answers what the customer has just written. */
export function assistantHears(backEnd: BackEnd, { account, user }: Session, chat: TicketItem): void {
  const written = commentsOf(backEnd.store, account.id, chat.id).at(-1)?.content ?? chat.ticket.subject;
  // Removes the note about the camera's picture from spoken words.
  const said = written.replace(/^\[Video [^\]]*\] /, '');
  takeTurn(backEnd, account.id, chat, user.id, (asker) => answerTo(backEnd, asker, chat, said));
}

/** Continues the chat that asked for a card, because a card was saved through its link. */
export function assistantGetsCard(backEnd: BackEnd, { account_id, concierge_item_id }: ActionLink): void {
  if (!concierge_item_id) return;
  const chat = findTicket(backEnd.store, account_id, concierge_item_id);
  takeTurn(backEnd, account_id, chat, askerOf(backEnd.store, account_id, chat).id, cardConfirmation);
}

function takeTurn(
  backEnd: BackEnd,
  account: number,
  { id, ticket }: TicketItem,
  user_id: number,
  think: (asker: Session) => Answer,
): void {
  if (ticket.handled_by !== 'assistant') return;
  const { store } = backEnd;
  const desk = deskOf(store);

  function answer(): void {
    // Says nothing if the staff has taken over or the account is deleted.
    if (store.get(conciergeItems, account, id)?.ticket?.handled_by !== 'assistant') return;
    const { text, escalates } = think(new Session(store, '', { account_id: account, user_id }));
    const isFirst = !commentsOf(store, account, id).some(({ user_type }) => user_type === 'AiTask');
    if (escalates) escalate(backEnd, account, id);
    assistantWrites(backEnd, account, id, { content: isFirst ? `${text}\n\n(${standInNote})` : text });
  }

  async function work(before: Promise<void> | undefined): Promise<void> {
    await before;
    await setImmediate();
    if (!store.isOpen) return;
    setAgentStatus(backEnd, account, id, 'running');
    await setTimeout(thinkingTime);
    await desk.hold;
    if (!store.isOpen) return;
    try {
      store.transaction(answer);
    } finally {
      setAgentStatus(backEnd, account, id, 'completed');
    }
  }

  desk.turns.set(id, work(desk.turns.get(id)).catch(console.error));
}
