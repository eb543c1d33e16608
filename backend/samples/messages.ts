import { DateTime } from 'luxon';
import { sendMessage } from '../outside/pros.ts';
import { messages } from '../records/message.ts';
import { smartNumbers } from '../records/notification.ts';
import { Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { samplePros } from './pros.ts';

export const sampleMessages = new Sample(({ store, need }) => {
  const { account_id } = need(sampleAccounts).rental;
  store.create(smartNumbers, account_id, { number_type: 'homekeeper', phone_number: '+16195550190' });
  store.create(smartNumbers, account_id, { number_type: 'guest', phone_number: '+16195550191' });
});

/** A short exchange with a pro, whose last message is still unread. */
export const sampleConversation = new Sample((context) => {
  const { store, need } = context;
  const { account_id, id, first_name, last_name } = need(sampleAccounts).rental;
  const { rosa } = need(samplePros).rental;
  const ago = (hours: number) => DateTime.utc().minus({ hours }).toISO();
  const fromRosa = (hours: number, text: string) =>
    sendMessage(context, account_id, { homekeeper_id: rosa.id, text, sent_at: ago(hours) });

  const question = fromRosa(28, 'We are almost out of dishwasher tabs at Sunset Loft. Shall I bring some?');
  store.update(messages, account_id, question.id, { is_read: true });
  store.create(messages, account_id, {
    team_id: rosa.main_team_id,
    from_member: { id, type: 'CustomerMember', first_name, last_name },
    text: 'Yes please, and put them on your next bill.',
    sent_at: ago(27),
    is_read: true,
  });
  fromRosa(3, 'Done, they are under the sink.');
});
