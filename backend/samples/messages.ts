/*
 * Writes the sample conversations: with pros, with guests by phone, and about single jobs. A small
 * helper ties a room to its party and offers short verbs for messages in both directions, each
 * dated in hours before now. Calls, incoming texts and concierge suggestions go through the
 * backend's outside functions for the same party, so they belong to the same talk. Marking as read
 * comes after the messages it should cover; where it is missing or comes earlier, a message stays
 * unread.
 */
import { at } from '../clock.ts';
import { ownMember, roomWith, type Party } from '../inbox/rooms.ts';
import { addEntry, markAsRead, receive, type Said } from '../inbox/writing.ts';
import { addDays } from '../jobs/times.ts';
import { conciergeWrites, suggestInChat } from '../outside/concierge.ts';
import { callEnds, stopTexts, textArrives } from '../outside/phones.ts';
import { chatRooms, smartNumbers, type Assignee } from '../records/chat-room.ts';
import { timeJob } from '../records/job.ts';
import { Sample, type SampleContext } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { messageFiles } from './message-files.ts';
import { hoursAgo } from './place.ts';
import { sampleProperties } from './properties.ts';
import { samplePros } from './pros.ts';
import { sampleSchedule } from './schedule.ts';

/** A conversation of a sample account. Times are hours before now. */
function conversation(context: SampleContext, party: Party, accountType: 'rental' | 'regular' = 'rental') {
  const { store, need } = context;
  const owner = need(sampleAccounts)[accountType];
  const account = owner.account_id;
  const room = roomWith(store, account, party);
  const from_member = ownMember(owner);
  return {
    // Incoming messages go through receive with the party, while the account's own are added to
    // the room directly under its member. The extra fields of says are spread last and can add to
    // the entry or override it.
    hears: (hours: number, text: string, files: string[] = []) =>
      at(hoursAgo(hours), () => receive(context, account, party, { text, files })),
    says: (hours: number, text: string, more?: Said) =>
      at(hoursAgo(hours), () => addEntry(store, account, room, { from_member, text, ...more })),
    readsAll: () => markAsRead(store, account, [room.key]),
    assignsTo: (assigned_to: Assignee) => store.update(chatRooms, account, room.id, { assigned_to }),
  };
}

/** Rosa's last message is unread. Tom sends all kinds of files. The conversation with Marcus has 120 messages. */
export const sampleConversations = new Sample((context) => {
  const { account_id } = context.need(sampleAccounts).rental;
  const { rental, regular } = context.need(samplePros);
  const files = messageFiles(context.store);

  const rosa = conversation(context, { homekeeper_id: rental.rosa.id });
  rosa.hears(28, 'We are almost out of dishwasher tabs at Sunset Loft. Shall I bring some?');
  rosa.says(27, 'Yes please, and put them on your next bill.');
  // Called before the last message on purpose, so that one stays unread.
  rosa.readsAll();
  rosa.hears(3, 'Done, they are under the sink.');

  const tom = conversation(context, { homekeeper_id: rental.tom.id });
  const parts = ['Hinge', 'Door stop', 'Washer', 'Cartridge', 'Sealant', 'Bulb', 'Filter', 'Battery'];
  // Twelve rows with made-up figures: the count runs 1, 2, 3 and starts again, and the price rises
  // by one. Hinge gets 1 and 4, Hose gets 1 + 11 % 3 = 3 and 15.
  const hardware = [...parts, 'Handle', 'Hook', 'Bracket', 'Hose'].map((part, n) => [
    part,
    1 + (n % 3),
    4 + n,
  ]);
  tom.says(76, 'Could you look at the kitchen faucet at Sunset Loft? It drips.');
  tom.hears(53, 'It needs a new cartridge. Two cabinet doors hang loose as well.', [
    files.picture('kitchen', 2),
    files.picture('cabinets', 5),
  ]);
  tom.hears(52.9, 'Here is my estimate.', [
    files.pdf('estimate', ['Brandt Handyman', 'Faucet cartridge: $85', 'Cabinet hinges: $40']),
  ]);
  const approval = { homekeeper_id: rental.tom.id, text: 'The estimate is approved, please go ahead.' };
  // 51 hours ago lies between the estimate at 52.9 and the finished work at 30, so the approval
  // reads in order.
  at(hoursAgo(51), () => conciergeWrites(context, account_id, approval));
  tom.hears(30, 'All done.\nThese are the parts that I keep at your places, and how to shut off the water.', [
    files.csv('parts', [['Part', 'Count', 'Price'], ...hardware]),
    files.text(
      'shut-off-valves',
      'Kitchen: under the sink.\nWhole house: in the garage, left of the heater.\n',
    ),
  ]);
  tom.readsAll();

  const marcus = conversation(context, { homekeeper_id: rental.marcus.id });
  for (let day = 1; day <= 60; day++) {
    // Day 1 is 63 * 24 = 1512 hours ago and day 60 is 96 hours ago. The reply follows half an hour
    // after its report, which makes 60 pairs.
    const hours = (64 - day) * 24;
    marcus.hears(hours, `Report ${day}: all rooms are ready.`);
    marcus.says(hours - 0.5, `Thank you for report ${day}.`);
  }
  marcus.readsAll();

  // The account type has to be given here, since amara belongs to the regular account and the
  // default is the rental one.
  const amara = conversation(context, { homekeeper_id: regular.amara.id }, 'regular');
  amara.hears(50, 'Shall I do the oven next time?');
  amara.says(49, 'Yes please.');
  amara.readsAll();
});

/** The rental account has both numbers. Other accounts have none yet. */
export const sampleSmartNumbers = new Sample((context) => {
  const { store, need } = context;
  const { account_id } = need(sampleAccounts).rental;
  store.create(smartNumbers, account_id, { number_type: 'homekeeper', phone_number: '+16195550190' });
  store.create(smartNumbers, account_id, { number_type: 'guest', phone_number: '+16195550191' });
  // `as const` keeps number_type as an exact value instead of any string, so the entries can serve
  // as a party.
  const phones = {
    assignedGuest: { number_type: 'guest', phone_number: '+13105550142' },
    newGuest: { number_type: 'guest', phone_number: '+12065550177' },
    stopped: { number_type: 'guest', phone_number: '+17025550163' },
    assignedPro: { number_type: 'homekeeper', phone_number: '+16195550128' },
  } as const;

  const guest = conversation(context, phones.assignedGuest);
  guest.assignsTo({ id: need(sampleProperties).rental.sunsetLoft.id, type: 'address' });
  guest.hears(31, 'Hi! Where do we find extra towels?');
  guest.says(30.8, 'In the hall closet, on the top shelf.');
  const thanks = { text: 'Found them. What a lovely place!', motif: 1 };
  at(hoursAgo(30.5), () => textArrives(context, account_id, { ...phones.assignedGuest, ...thanks }));
  guest.readsAll();

  // Neither assigned nor marked as read, unlike the other three. The messages come 3 minutes
  // apart, as 0.05 hours is 3 minutes.
  const stranger = conversation(context, phones.newGuest);
  stranger.hears(2.2, 'Hello, we arrive tomorrow.');
  stranger.hears(2.15, 'Our flight lands at noon.');
  stranger.hears(2.1, 'Could we check in early?');
  at(hoursAgo(2), () =>
    suggestInChat(context, account_id, {
      ...phones.newGuest,
      name: 'send_chat_room_message',
      data: { message: 'You are welcome from 2pm on. We will text you if the place is ready sooner.' },
    }),
  );

  const former = conversation(context, phones.stopped);
  former.hears(200, 'STOP');
  stopTexts(context, account_id, phones.stopped);
  // The failed status is written by hand to show how a text to a stopped number looks. Nothing is
  // sent to find that out.
  former.says(199, 'You left a charger. Shall we send it?', {
    phone_status: 'failed',
    error_message: 'This number has stopped texts.',
  });
  former.readsAll();

  const pro = conversation(context, phones.assignedPro);
  pro.assignsTo({ id: need(samplePros).rental.jamal.id, type: 'homekeeper' });
  pro.hears(98, 'This is Jamal from my work phone. Can I call you about the linen?');
  at(hoursAgo(97.8), () => callEnds(context, account_id, { ...phones.assignedPro, duration: 150 }));
  pro.readsAll();
  return phones;
});

/** Hana asks to move a job, in an unread message. Elena says that a job is not needed. Both have a suggestion. */
export const sampleJobConversations = new Sample((context) => {
  const { store, need } = context;
  const { account_id } = need(sampleAccounts).rental;
  const { hana, elena } = need(samplePros).rental;
  // Takes the pro's first job that starts more than three days from now. The search goes property
  // by property, so it need not be the soonest one. The party includes the job, which sets this
  // conversation apart from the pro's general one.
  const comingJobOf = (pro: { id: number }) => {
    const work = Object.values(need(sampleSchedule).rental)
      .flat()
      .filter((work) => work.pro.id === pro.id)
      .find(({ job }) => timeJob(store, account_id, job).start.diffNow().as('days') > 3);
    if (!work) throw new Error(`Pro ${pro.id} has no coming job.`);
    return { ...work, party: { homekeeper_id: pro.id, job_id: work.job.id } };
  };

  const toMove = comingJobOf(hana);
  at(hoursAgo(6), () => callEnds(context, account_id, { ...toMove.party, duration: 60 }));
  conversation(context, toMove.party).hears(
    5,
    'My van is in the shop that day. Could I come a day later, at 9?',
  );
  // Repeats what the message asks for: one day after the job's date, at 09:00. Change the text and
  // these values together. There is no readsAll, so the request stays unread.
  at(hoursAgo(4.9), () =>
    suggestInChat(context, account_id, {
      ...toMove.party,
      name: 'reschedule_booking',
      data: { booking_id: toMove.booking.id, new_date: addDays(toMove.job.date, 1), new_start_time: '09:00' },
    }),
  );

  const toCancel = comingJobOf(elena);
  const pool = conversation(context, toCancel.party);
  pool.hears(45, 'The pool is drained for the repair, so there is nothing to clean on this visit.');
  // Only the pro's message is there to be read at this point; the suggestion is added afterwards.
  pool.readsAll();
  at(hoursAgo(44.9), () =>
    suggestInChat(context, account_id, {
      ...toCancel.party,
      name: 'cancel_booking',
      data: { booking_id: toCancel.booking.id },
    }),
  );
  return { toMove, toCancel };
});
