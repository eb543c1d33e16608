import assert from 'node:assert/strict';
import { randomUUID } from 'node:crypto';
import { test, type TestContext } from 'node:test';
import { replacePros } from '../jobs/assignment.ts';
import { saveCard } from '../money/methods.ts';
import { askForCard, suggestInChat } from '../outside/concierge.ts';
import { stopTexts, textArrives } from '../outside/phones.ts';
import { callOut } from '../outside/pros-at-work.ts';
import { proWrites } from '../outside/pros.ts';
import { bookingOf } from '../records/booking.ts';
import { chatRooms } from '../records/chat-room.ts';
import { sharesOf } from '../records/job-pro.ts';
import { findJob, isClosed, jobs, timeJob } from '../records/job.ts';
import { listings } from '../records/listing.ts';
import { messages } from '../records/message.ts';
import { cardsOf } from '../records/payment-method.ts';
import { prosOfAccount } from '../records/pro.ts';
import { cardToken } from '../samples/cards.ts';
import { platform } from '../store.ts';
import { Client, signInAs, signUp, start } from './client.ts';

const API = 'api/v1/customer';
const INBOX = `${API}/shared-inbox`;
const phone = { number_type: 'guest', phone_number: '+15035550111' } as const;

interface Entry {
  id: number;
  is_read: boolean;
  content: { text: string; files: string[] };
}
interface Room {
  key: string;
  type: string;
  data: { homekeeper_id?: number; phone_number?: string; assigned_to?: object };
  last_chat_room_message: Entry;
}

const roomsOf = async (client: Client): Promise<Room[]> =>
  (await client.get(`${INBOX}/latest-messages`)).flatMap((entry: { chat_rooms: Room[] }) => entry.chat_rooms);

async function rental(t: TestContext) {
  const server = await start(t, { samples: true });
  const owner = await signInAs(server, 'rental@example.com');
  const { id: account } = await owner.get(`${API}/me`);
  const pro = (name: string) => prosOfAccount(server.store, account).find((pro) => pro.first_name === name)!;
  const suggestion = (name: string) =>
    server.store.list(messages, account).find(({ suggestion }) => suggestion?.name === name)!;
  return { server, owner, account: account as number, pro, suggestion };
}

test("an answer joins the conversation about the job, and the team's thread holds all its rooms", async (t) => {
  const { server, owner, account, pro } = await rental(t);
  const { id, main_team_id } = pro('Hana');
  const key = `customer_account_id-${account},team_id-${main_team_id}`;
  await owner.post(`${INBOX}/send-message`, { to_homekeeper_id: id, message: { text: 'One', files: [] } });
  const answered = (await roomsOf(owner)).find((room) => room.last_chat_room_message.content.text === 'One');
  assert.equal(answered?.type, 'homekeeper_job');
  const chat = { type: 'account', data: { team_id: main_team_id } };
  await owner.post(`${INBOX}/send-message`, { chat, message: { text: 'Two' } });
  proWrites(server, account, { homekeeper_id: id, text: 'Three', files: ['/storage/a.png'] });

  const last = async () => (await roomsOf(owner)).find((room) => room.key === key)?.last_chat_room_message;
  assert.deepEqual((await last())?.content.files, [`${server.address}/storage/a.png`]);
  assert.equal((await last())?.is_read, false);
  const [news] = await owner.get(`${API}/notifications?per_page=1`);
  assert.deepEqual([news.title, news.page_data.data.chat_room_key], ['Hana Sato: Three', key]);
  await owner.post(`${INBOX}/mark-chat-as-read`, { chat_room_keys: [key, key] });
  assert.equal((await last())?.is_read, true);

  const total = async (wish: string) =>
    (await owner.send('GET', `${INBOX}/messages?per_page=1&${wish}`)).headers.get('X-Total-Records');
  assert.equal(await total(`filters[chat_room_key]=${key}`), '2');
  assert.equal(await total(`filters[team_id]=${main_team_id}`), '5');
  assert.equal(await total(`filters[team_id]=${main_team_id}&add_chat_suggestions=true`), '6');
});

test('empty messages and records of another account are refused and change nothing', async (t) => {
  const { server, owner, account, pro, suggestion } = await rental(t);
  const stranger = await signInAs(server, 'home@example.com');
  const [foreign] = await stranger.get(`${API}/addresses`);
  const { chat_room_key: key } = textArrives(server, account, { ...phone, text: 'Hi' });
  const state = () => [server.store.everywhere(messages), server.store.everywhere(chatRooms)];
  const before = state();

  const message = { text: 'Hello', files: [] };
  const to_homekeeper_id = pro('Nina').id;
  const refused: [Client, string, object][] = [
    [owner, `${INBOX}/send-message`, { to_homekeeper_id, message: { text: ' ', files: [] } }],
    [owner, `${INBOX}/send-message`, { to_homekeeper_id, message: { files: ['javascript:alert(1)'] } }],
    [owner, `${INBOX}/send-message`, { to_homekeeper_id, to_chat_room_key: key, message }],
    [owner, `${INBOX}/assign-chat`, { chat_room_key: key, assign_to: { id: foreign.id, type: 'address' } }],
    [stranger, `${INBOX}/send-message`, { to_homekeeper_id: pro('Rosa').id, message }],
    [stranger, `${INBOX}/send-message`, { chat: { type: 'proxy', key }, message }],
    [stranger, `${INBOX}/mark-chat-as-read`, { chat_room_keys: [key] }],
    [stranger, `${API}/chat-suggestions/${suggestion('cancel_booking').id}/perform`, {}],
    [stranger, `${API}/chat-suggestions/${suggestion('cancel_booking').id}/hide`, {}],
  ];
  for (const [client, path, body] of refused) {
    const { status } = await client.send('POST', path, body);
    assert.ok(status === 404 || status === 422, `${status} for ${JSON.stringify(body)}`);
  }
  assert.equal((await stranger.send('GET', `${INBOX}/messages?filters[chat_room_key]=${key}`)).status, 404);
  assert.deepEqual(state(), before);
});

test('a text to a phone that has stopped texts is neither delivered nor kept', async (t) => {
  const { server, owner, account } = await rental(t);
  const { chat_room_key: key } = textArrives(server, account, { ...phone, text: 'STOP' });
  stopTexts(server, account, phone);
  const reply = await owner.post(`${INBOX}/send-message`, { to_chat_room_key: key, message: { text: 'Hi' } });
  assert.equal(reply.data.message, "We couldn't send your message, please try again later!");

  const { id } = suggestInChat(server, account, {
    ...phone,
    name: 'send_chat_room_message',
    data: { message: 'Hi' },
  });
  assert.equal((await owner.send('POST', `${API}/chat-suggestions/${id}/perform`, {})).status, 422);
  assert.equal(server.store.get(messages, account, id)?.suggestion?.status, 'waiting');
  assert.equal((await owner.get(`${INBOX}/messages?filters[chat_room_key]=${key}`)).length, 1);
});

test('a group manager sees the conversations of their properties and with the pros who work there', async (t) => {
  const { server, owner, account, pro } = await rental(t);
  const manager = await signInAs(server, 'rental.manager@example.com');
  const { chat_room_key } = textArrives(server, account, { ...phone, text: 'Hi' });
  proWrites(server, account, { homekeeper_id: pro('Hana').id, text: 'Hi' });
  const others = async () =>
    (await roomsOf(manager)).map(({ data }) => data.homekeeper_id ?? data.phone_number);
  assert.ok((await others()).includes(pro('Hana').id));
  assert.ok(!(await others()).includes(pro('Rosa').id));
  assert.ok(!(await others()).includes(phone.phone_number));

  proWrites(server, account, { homekeeper_id: pro('Rosa').id, text: 'Hi' });
  const news: { title: string }[] = await manager.get(`${API}/notifications`);
  assert.deepEqual(
    news.map(({ title }) => title).filter((title) => title.endsWith(': Hi')),
    [`${pro('Hana').name}: Hi`],
  );

  const [own] = await manager.get(`${API}/addresses`);
  await owner.post(`${INBOX}/assign-chat`, { chat_room_key, assign_to: { id: own.id, type: 'address' } });
  const numbers = await manager.get(`${INBOX}/list-proxy-numbers?includes=chat_rooms`);
  assert.deepEqual(
    numbers.flatMap((number: { chat_rooms: Room[] }) => number.chat_rooms).map(({ data }: Room) => data),
    [{ ...phone, assigned_to: { id: own.id, type: 'address' } }],
  );
  assert.equal((await manager.send('POST', `${INBOX}/create-proxy-number`, phone)).status, 403);
});

test("the calendar shows a job's conversation until it is read", async (t) => {
  const { server, owner, account, suggestion } = await rental(t);
  const { job_id = 0, chat_room_key } = suggestion('reschedule_booking');
  const { date } = findJob(server.store, account, job_id);
  const unread = async () => {
    const [day] = await owner.get(
      `${API}/calendar-view?calendar_start_date=${date}&calendar_end_date=${date}`,
    );
    const job = day.jobs.find(({ id }: { id: number }) => id === job_id);
    return job.chat_rooms_with_unread_messages.map(({ key }: Room) => key);
  };
  assert.deepEqual(await unread(), [chat_room_key]);
  await owner.post(`${INBOX}/mark-chat-as-read`, { chat_room_keys: [chat_room_key] });
  assert.deepEqual(await unread(), []);
});

test('each suggestion is performed once', async (t) => {
  const { server, owner, account, suggestion } = await rental(t);
  for (const name of ['reschedule_booking', 'cancel_booking', 'send_chat_room_message']) {
    const path = `${API}/chat-suggestions/${suggestion(name).id}/perform`;
    await owner.post(path, { user_data: {} });
    assert.equal((await owner.send('POST', path, { user_data: {} })).status, 422);
  }

  const jobOf = (name: string) => findJob(server.store, account, suggestion(name).job_id ?? 0);
  const { date, start_time } = jobOf('reschedule_booking');
  assert.deepEqual([date, start_time], [suggestion('reschedule_booking').suggestion?.data.new_date, '09:00']);
  assert.equal(jobOf('cancel_booking').job_progress, 'client_cancelled');
  const draft = suggestion('send_chat_room_message');
  const sent = server.store
    .list(messages, account)
    .filter(({ text }) => text === draft.suggestion?.data.message);
  assert.deepEqual(
    sent.map((message) => message.chat_room_key),
    [draft.chat_room_key],
  );
});

test("a job is moved with the pro who suggested it, and never another pro's", async (t) => {
  const { server, owner, account, pro, suggestion } = await rental(t);
  const { store } = server;
  const { job_id = 0, suggestion: made } = suggestion('reschedule_booking');
  const hana = { job_id, homekeeper_id: pro('Hana').id };
  const { booking_id, date } = findJob(store, account, job_id);
  const { price } = bookingOf(store, account, { booking_id });
  const suggest = (data: { new_date?: string; new_start_time?: string }) =>
    suggestInChat(server, account, { ...hana, name: 'reschedule_booking', data: { booking_id, ...data } }).id;
  const agree = async (id: number) =>
    (await owner.send('POST', `${API}/chat-suggestions/${id}/perform`, { user_data: {} })).body.error
      ?.message;
  const state = () => {
    const job = findJob(store, account, job_id);
    const pros = sharesOf(store, account, job).map(({ homekeeper_id }) => homekeeper_id);
    return [job.date, job.start_time, pros, bookingOf(store, account, job).price];
  };

  callOut(server, account, hana);
  assert.equal(await agree(suggest({ new_start_time: '14:30' })), undefined);
  assert.deepEqual(state(), [date, '14:30', [hana.homekeeper_id], price]);

  const rosa = pro('Rosa').id;
  replacePros(server, account, { job_id, homekeeper_id: rosa });
  const cancelling = { ...hana, name: 'cancel_booking', data: { booking_id } } as const;
  for (const id of [suggest(made?.data ?? {}), suggestInChat(server, account, cancelling).id])
    assert.equal(await agree(id), 'Another pro has this job now.');
  assert.deepEqual(state().slice(0, 3), [date, '14:30', [rosa]]);
});

test('a suggestion ends when its job moves to another day, or when that day has passed', async (t) => {
  const { server, owner, account, suggestion } = await rental(t);
  const { id, job_id = 0 } = suggestion('reschedule_booking');
  const { booking_id, date } = findJob(server.store, account, job_id);
  const { homekeeper_id } = suggestion('reschedule_booking').suggestion!.data;
  const cancel = () =>
    suggestInChat(server, account, {
      homekeeper_id: homekeeper_id!,
      name: 'cancel_booking',
      data: { booking_id },
    }).id;
  const answer = async (id: number) =>
    (await owner.send('POST', `${API}/chat-suggestions/${id}/perform`, { user_data: {} })).status;
  const offered = async (): Promise<number[]> =>
    (await owner.get(`${INBOX}/messages?add_chat_suggestions=true`))
      .filter(
        ({ content }: { content: { chat_suggestion?: { status: string } } }) =>
          content.chat_suggestion?.status === 'waiting',
      )
      .map((entry: Entry) => entry.id);

  const before = cancel();
  assert.ok((await offered()).includes(before));
  assert.equal(await answer(id), 200);
  assert.deepEqual([await answer(before), (await offered()).includes(before)], [422, false]);
  assert.notEqual(findJob(server.store, account, job_id).date, date);

  const after = cancel();
  t.mock.timers.enable({ apis: ['Date'], now: Date.now() + 30 * 86_400_000 });
  assert.ok(!(await offered()).includes(after));
});

test("a time that suits only one of two pros doesn't take the other off the job", async (t) => {
  const { server, owner, account, pro } = await rental(t);
  const { store } = server;
  const { id, booking_id } = store
    .list(jobs, account)
    .find((job) => job.pros_needed === 2 && !isClosed(timeJob(store, account, job)))!;
  const [nina, omar] = [pro('Nina').id, pro('Omar').id];
  const crew = () => sharesOf(store, account, { id }).map(({ homekeeper_id }) => homekeeper_id);
  assert.deepEqual(crew(), [nina], 'Omar has called out.');
  const day = findJob(store, account, id).date;
  const listing = store.list(listings, platform).find(({ homekeeper_id }) => homekeeper_id === nina)!;
  const agree = async (busy_until: string | null) => {
    store.update(listings, platform, listing.id, { busy_until });
    const data = { booking_id, new_start_time: '14:00' };
    const asked = suggestInChat(server, account, { homekeeper_id: omar, name: 'reschedule_booking', data });
    return (await owner.send('POST', `${API}/chat-suggestions/${asked.id}/perform`, { user_data: {} }))
      .status;
  };
  assert.deepEqual([await agree(day), crew()], [422, [nina]]);
  assert.deepEqual([await agree(null), crew()], [200, [nina, omar]]);
});

test('a number needs a full account and a card that pays, and is charged once', async (t) => {
  const server = await start(t);
  const buy = async (client: Client) =>
    (await client.send('POST', `${INBOX}/create-proxy-number`, phone)).status;
  const withCard = async (client: Client, outcome?: 'fails') => {
    saveCard(server.store, (await client.get(`${API}/me`)).id, cardToken('4242', outcome));
    return client;
  };
  assert.equal(await buy(await withCard(await signUp(server, { first_name: 'Guest', last_name: '' }))), 403);
  assert.equal(await buy(await withCard(await signUp(server), 'fails')), 402);

  const owner = await signUp(server);
  assert.equal(await buy(owner), 402);
  await withCard(owner);
  assert.deepEqual([await buy(owner), await buy(owner)], [200, 422]);
  const [number, ...more] = await owner.get(`${INBOX}/list-proxy-numbers`);
  assert.match(number.phone_number, /^\+1\d{10}$/);
  assert.deepEqual(more, []);
  assert.deepEqual(
    (await owner.get(`${API}/charges`)).map(({ amount }: { amount: number }) => amount),
    [3000],
  );
});

test('anybody with the link that asks for a card can save one', async (t) => {
  const server = await start(t);
  const { id: account } = await (await signUp(server)).get(`${API}/me`);
  const anybody = new Client(server);
  const path = (uuid: string) => `api/v1/vesk-website/shared-links/${uuid}`;
  const execute = async (uuid: string, stripe_card_token = cardToken()) => {
    const body = { action: 'add_payment_method', action_params: { stripe_card_token } };
    return (await anybody.send('POST', `${path(uuid)}/execute-action`, body)).status;
  };
  const { uuid } = askForCard(server, account);
  assert.deepEqual((await anybody.get(path(uuid))).shared_link_data, {
    action_type: 'ai_task_add_payment_method',
    expired: false,
    customer: { first_name: 'Ada' },
  });

  assert.deepEqual(
    [await execute(uuid, cardToken('0002', 'declined')), await execute(uuid), await execute(uuid)],
    [402, 200, 422],
  );
  assert.equal((await anybody.get(path(uuid))).shared_link_data.expired, true);
  assert.equal(await execute(askForCard(server, account, { expires_at: '2020-01-01T00:00Z' }).uuid), 422);
  assert.equal(await execute(randomUUID()), 404);
  assert.equal(cardsOf(server.store, account).length, 1);
});
