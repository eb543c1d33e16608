import assert from 'node:assert/strict';
import { test } from 'node:test';
import { setTimeout } from 'node:timers/promises';
import { clockText, longDate } from '../jobs/times.ts';
import { assistantRests, holdAssistant } from '../outside/assistant.ts';
import { staffReplies } from '../outside/support-staff.ts';
import { addresses } from '../records/address.ts';
import { jobsAt, nextJob } from '../records/job.ts';
import { cardToken } from '../samples/cards.ts';
import { addSamples } from '../samples/samples.ts';
import type { RunningServer } from '../server.ts';
import { Session } from '../session.ts';
import { Store } from '../store.ts';
import { Client, signInAs, signUp, start } from './client.ts';

const template = new Store(':memory:');
await addSamples(template);
const api = 'api/v1/customer';

async function openChat(server: RunningServer, client: Client, body: string, type = 'support.other') {
  const { id } = await client.post(`${api}/concierge-items`, { type, data: { subject: 'Hello', body } });
  const read = () => client.get(`${api}/concierge-items/${id}?includes=agent_info,recent_comments`);
  return {
    id,
    read,
    say: (content: string) =>
      client.post(`${api}/support/ticket-comments`, { support_ticket_id: id, content }),
    /** Oldest first. */
    async answers(): Promise<string[]> {
      await assistantRests(server);
      const comments: { user_type: string; content: string }[] = (await read()).recent_comments;
      return comments.flatMap(({ user_type, content }) => (user_type === 'AiTask' ? content : [])).reverse();
    },
  };
}

test('the assistant works after the request, shows that it does, and answers each message in order', async (t) => {
  const server = await start(t);
  const person = await signUp(server);
  const { id: account } = await person.get(`${api}/me`);
  const heard: string[] = [];
  server.events.listen(account, undefined, ({ data }) => {
    const event = data as { type: string; data: { status?: string } };
    heard.push(event.data.status ?? event.type);
  });
  const release = holdAssistant(server);
  const chat = await openChat(server, person, 'Sing me a song');
  await setTimeout(400);
  assert.equal((await chat.read()).agent_info.processing, true);
  assert.deepEqual(heard, ['comment_added', 'running']);

  await chat.say('Any unpaid bills?');
  await release();
  const [first, second, ...others] = await chat.answers();
  assert.match(first ?? '', /^I can tell you .*no language model/s);
  assert.deepEqual([second, others], ['You have no unpaid bills.', []]);
  assert.deepEqual(heard.slice(3), ['comment_added', 'completed', 'running', 'comment_added', 'completed']);
  assert.equal((await chat.read()).agent_info.processing, false);
});

test('the assistant answers from the records that the person may see', async (t) => {
  const server = await start(t, { template });
  const owner = await signInAs(server, 'rental@example.com');
  const answer = async (client: Client, said: string) =>
    (await (await openChat(server, client, said)).answers()).join();
  const session = new Session(server.store, owner.token ?? '');
  const loft =
    session.list(addresses).find(({ address_name }) => address_name === 'Sunset Loft') ?? assert.fail();
  const { date, start_time } = nextJob(jobsAt(session, loft.id)) ?? assert.fail();
  const line = new RegExp(
    `Your next jobs:\n• [^\n]+ at Sunset Loft, ${longDate(date)}, ${clockText(start_time)}`,
  );

  assert.match(await answer(owner, 'Check my schedule for Sunset Loft'), line);
  assert.match(await answer(owner, 'Schedule a cleaning at Sunset Loft'), /^I cannot book.*at Sunset Loft/s);
  assert.match(await answer(owner, 'I need to log a job at Sunset Loft'), /^I cannot log.*at Sunset Loft/s);
  assert.match(await answer(owner, 'View billing'), /^Your unpaid bills:\n• \$\d/);
  assert.match(await answer(owner, 'Find a pro'), new RegExp(`• Rosa \\w+ ${server.address}/my-pro/\\d+`));
  const manager = await signInAs(server, 'rental.manager@example.com');
  assert.doesNotMatch(await answer(manager, 'Next jobs at Sunset Loft'), /Sunset Loft/);
  const home = await answer(await signInAs(server, 'home@example.com'), 'My next jobs?');
  assert.deepEqual(home.match(/[^\n]+ \(a pro is still missing\)/g)?.length, 1);
});

test("the assistant first says what it can't do, and reads a move-out cleaning as a booking", async (t) => {
  const server = await start(t, { template });
  const owner = await signInAs(server, 'home@example.com');
  const cases: [said: string, begins: RegExp][] = [
    ['Cancel my cleaning tomorrow', /^I cannot change or cancel.*"Schedule".*"Messages".*Your next jobs/s],
    ['Can you call my cleaner off?', /^I cannot change/],
    ['Please change the time of my next job', /^I cannot change/],
    ["I don't need the cleaner tomorrow", /^I cannot change/],
    ['Cancel my cleaning and send me the bill', /^I cannot change/],
    ['Let my cleaner know that the gate is open', /^I cannot change/],
    ['[Video context: A person at a door] Tell Rosa to wait', /^I cannot change/],
    ['Cancel Friday and book another day', /^I cannot change/],
    ['message my cleaner that I am late', /^I cannot change/],
    ['Book a move-out cleaning, and skip the garage', /^I cannot book/],
    ['Schedule a cleaning and tell the cleaner to bring towels', /^I cannot book/],
    ['Cancel my subscription', /^I can tell you/],
    ['Tell me my next jobs', /^Your next jobs/],
  ];
  const chats = await Promise.all(cases.map(([said]) => openChat(server, owner, said)));
  for (const [index, [said, begins]] of cases.entries())
    assert.match((await chats[index]!.answers()).join(), begins, said);
});

test('if the account has no card, a wish to book gets one link, and a confirmation once the card is there', async (t) => {
  const server = await start(t);
  const chat = await openChat(server, await signUp(server), 'Book a cleaning');
  await chat.say('Please book it');
  const [uuid, again] = (await chat.answers()).map((text) =>
    text.split(`${server.address}/shared-link/`)[1]?.slice(0, 36),
  );
  assert.equal(again, uuid);

  const pay = (stripe_card_token: string) =>
    new Client(server).send('POST', `api/v1/vesk-website/shared-links/${uuid}/execute-action`, {
      shared_link_uuid: uuid,
      action: 'add_payment_method',
      action_params: { stripe_card_token },
    });
  await pay(cardToken('0002', 'declined'));
  assert.equal((await chat.answers()).length, 2);
  await pay(cardToken());
  assert.match((await chat.answers())[2] ?? '', /your card is on file/);
});

test('the assistant is silent in requests to the staff, and once a person is wanted or has taken over', async (t) => {
  const server = await start(t);
  const person = await signUp(server);
  const escalated = await openChat(server, person, 'I want to talk to a person');
  await escalated.say('My next jobs?');
  assert.equal((await escalated.answers()).length, 1);
  assert.equal((await escalated.read()).components[0].value.status, 'waiting_on_vesk');

  const release = holdAssistant(server);
  const takenOver = await openChat(server, person, 'My next jobs?');
  staffReplies(server, (await person.get(`${api}/me`)).id, { id: takenOver.id, content: 'I will look.' });
  await release();
  assert.deepEqual(await takenOver.answers(), []);
  assert.equal((await takenOver.read()).agent_info.processing, false);
  assert.deepEqual(await (await openChat(server, person, 'My next jobs?', 'support.how_to')).answers(), []);
});
