import type { TicketItem } from '../concierge/tickets.ts';
import type { BackEnd } from '../http.ts';
import { clockText, longDate } from '../jobs/times.ts';
import { addresses, propertyName } from '../records/address.ts';
import { invoices } from '../records/invoice.ts';
import { prosLacking } from '../records/job-pro.ts';
import { hasPassed, isCancelled, jobs, timeJobs } from '../records/job.ts';
import { paymentMethods } from '../records/payment-method.ts';
import { dollars } from '../records/price.ts';
import { isBlocked, prosOfAccount } from '../records/pro.ts';
import { findService } from '../records/service.ts';
import { hasExpired, sharedLinks } from '../records/shared-link.ts';
import type { Session } from '../session.ts';
import { askForCard } from './concierge.ts';

// The answers of the local assistant. It looks for a few words, reads what the person may see, and may ask for a card.

export interface Answer {
  /** Links are paths. They get the server's address when the comment is sent. */
  text: string;
  escalates?: boolean;
}

const longestList = 5;
const cannotBook = 'I cannot book by myself: please use "Book a Job".';
const cannotChange =
  'I cannot change or cancel a job, or write to a pro. ' +
  'Please open the job in "Schedule" and choose "Reschedule / Skip", or write in "Messages".';
export const personWillAnswer = 'A person of our team will answer you here.';
const abilities =
  'I can tell you your next jobs, your unpaid bills and your pros, or hand this chat to a person.';

export const cardRequest = (uuid: string): string =>
  `A booking needs a card on file. Please add one here: /shared-link/${uuid}`;

export const cardConfirmation = (): Answer => ({ text: `Thank you, your card is on file. ${cannotBook}` });

/** Wishes that the assistant can't carry out. It has to say so, or people would wait. */
const beyondMe = [
  /\b(cancel|reschedule|postpone|skip|call\b.*\boff)\b(?!( \w+){0,2} (subscription|account|bill|invoice)\b)/i,
  /\b(change|move|push|stop|remove|delete)\b(?!.(in|out)\b).*\b(it|time|day|date|jobs?|cleanings?|cleaners?|pros?|visits?|appointments?|bookings?)\b/i,
  /\b(don.?t|do not|no longer) (need|want|send)\b/i,
  /\b(ask|call|contact|let|message|send|tell|text|write)\b(?! (me|us)\b).*\b(my|the|our) (pros?|cleaners?)\b/i,
  /^(please |(can|could) you )*(ask|call|let|message|tell|text|write to) (?!me\b|us\b)/i,
];
const booking = /\b(?:book|(?<!(?:my|the|our) )schedule)\b/i;

export function answerTo(backEnd: BackEnd, asker: Session, chat: TicketItem, said: string): Answer {
  if (/\b(person|human|somebody real|staff|representative|support)\b/i.test(said)) {
    return { text: personWillAnswer, escalates: true };
  }
  // Words after "book" only describe the new job, so they are not checked.
  const [before = ''] = said.split(booking);
  if (beyondMe.some((wish) => wish.test(before)))
    return { text: `${cannotChange}\n\n${nextJobs(asker, said)}` };
  if (booking.test(said)) return { text: aboutBooking(backEnd, asker, chat, said) };
  if (/\b(bills?|billing|invoices?|unpaid|owe)\b/i.test(said)) return { text: unpaidBills(asker) };
  if (/\blog a job\b/i.test(said))
    return { text: `I cannot log a job by myself.\n\n${nextJobs(asker, said)}` };
  if (/\b(jobs?|schedule|cleanings?|next|upcoming)\b/i.test(said)) return { text: nextJobs(asker, said) };
  if (/\b(pros?|cleaners?)\b/i.test(said)) return { text: ownPros(asker) };
  return { text: abilities };
}

function aboutBooking(backEnd: BackEnd, asker: Session, chat: TicketItem, said: string): string {
  if (asker.list(paymentMethods).length) return `${cannotBook}\n\n${nextJobs(asker, said)}`;
  if (asker.user.role === 'member')
    return "A booking needs a card on file. Please ask the account's owner to add one.";
  const open = asker
    .list(sharedLinks)
    .find(
      (link) => link.link_origin_key === 'ai_task' && link.concierge_item_id === chat.id && !hasExpired(link),
    );
  return cardRequest((open ?? askForCard(backEnd, asker.account.id, { concierge_item_id: chat.id })).uuid);
}

/** The next jobs at the properties that the text names, or at all properties. */
function nextJobs(asker: Session, said: string): string {
  const named = asker
    .list(addresses)
    .filter((property) => said.toLowerCase().includes(propertyName(property).toLowerCase()));
  const wanted = asker
    .list(jobs)
    .filter((job) => !named.length || named.some(({ id }) => id === job.address_id));
  const lines = timeJobs(asker, wanted)
    .filter((job) => !hasPassed(job) && !isCancelled(job))
    .map((job) => {
      const what = findService(job.service_type_key).name;
      const where = propertyName(asker.get(addresses, job.address_id));
      const missing = prosLacking(asker.store, asker.account.id, job) ? ' (a pro is still missing)' : '';
      return `${what} at ${where}, ${longDate(job.date)}, ${clockText(job.start_time)}${missing}`;
    });
  return list('Your next jobs:', lines, `You have no coming jobs${named.length ? ' there' : ''}.`);
}

function unpaidBills(asker: Session): string {
  const lines = asker
    .list(invoices)
    .filter(({ full_paid }) => !full_paid)
    .map(
      ({ amount_due, homekeeper_data, items }) =>
        `${dollars(amount_due)} to ${homekeeper_data.name} for ${items[0].name}`,
    );
  return list('Your unpaid bills:', lines, 'You have no unpaid bills.');
}

export function ownPros(asker: Session): string {
  const { store, account } = asker;
  const lines = prosOfAccount(store, account.id)
    .filter(({ id }) => asker.seesPro(id) && !isBlocked(store, account.id, id))
    .map(({ id, name }) => `${name} /my-pro/${id}`);
  return list('Your pros:', lines, 'You have no pros yet.');
}

function list(heading: string, lines: string[], whenEmpty: string): string {
  if (!lines.length) return whenEmpty;
  const more = lines.length - longestList;
  const shown = lines.slice(0, longestList).map((line) => `• ${line}`);
  return [heading, ...shown, ...(more > 0 ? [`… and ${more} more.`] : [])].join('\n');
}
