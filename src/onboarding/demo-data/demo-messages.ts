import type { Address } from '~/models/address';
import type { ChatRoomMember } from '~/models/chat-room-member';
import type { LatestMessagesEntry } from '~/models/latest-messages-entry';
import type { Pro } from '~/models/pro';
import type { SharedInboxMessage } from '~/models/shared-inbox-message';
import type { DemoKind } from '../shared/demo-data/demo-kind';
import {
  beachBungalow,
  branchOffice,
  cityView,
  cozyCottage,
  desertOasis,
  luxuryVilla,
  mainOffice,
  modernApartment,
  mountainRetreat,
  myHome,
  secludedCabin,
} from './demo-properties';
import { ana, brightDesk, facilityPro, grace, joe, lee, mia, omar } from './demo-pros';

/** The last message about a job, from the account ("sent") or the pro ("read", "unread"). */
type Conversation = [
  [Pro, Address, hoursAgo: number, job: 'scheduled' | 'completed', 'sent' | 'read' | 'unread'],
  text: string,
];

const CONVERSATIONS: Record<DemoKind, Conversation[]> = {
  rental: [
    [
      [ana, beachBungalow, 2, 'scheduled', 'read'],
      'Running about 20 minutes late, the guests took their time to leave. It will still be ready by 3pm.',
    ],
    [
      [ana, cityView, 4, 'scheduled', 'sent'],
      'Back-to-back turnover today, the next guests come at 4pm. Could you do the master bedroom and the bathrooms first?',
    ],
    [
      [lee, mountainRetreat, 6, 'completed', 'unread'],
      'There is a red wine stain on the living room carpet. I am spot-treating it now.',
    ],
    [
      [mia, luxuryVilla, 8, 'completed', 'unread'],
      'The linens are bagged by the garage door for pickup. One duvet cover is torn. Should I replace it?',
    ],
    [
      [lee, desertOasis, 24, 'completed', 'unread'],
      'You are low on paper towels, toilet paper and dish soap. Should I buy some, or is a delivery coming?',
    ],
    [
      [ana, cozyCottage, 26, 'scheduled', 'sent'],
      'The guests have a late checkout until 1pm. Please start at 1:30, the next ones check in at 5pm.',
    ],
    [
      [joe, secludedCabin, 48, 'completed', 'unread'],
      'The bathroom faucet drips, and the AC filter is very dirty. Both should be looked at soon.',
    ],
    [
      [mia, modernApartment, 50, 'completed', 'read'],
      'All done! The welcome basket is on the counter. Ready for the 4pm check-in.',
    ],
    [
      [lee, cityView, 72, 'completed', 'unread'],
      "The hot tub is cloudy and its pH is far off. It may need the pool service before tonight's guests.",
    ],
    [
      [ana, beachBungalow, 74, 'scheduled', 'unread'],
      "I can't get in, the code of the lockbox doesn't work. Is there a new one?",
    ],
    [
      [mia, luxuryVilla, 96, 'completed', 'unread'],
      'I found a broken lamp and a cracked tile in the shower. I took photos of both.',
    ],
    [
      [lee, mountainRetreat, 100, 'scheduled', 'unread'],
      'Could we swap my two turnover days this week? I have an appointment on the first one.',
    ],
  ],
  regular: [
    [
      [grace, myHome, 2, 'scheduled', 'read'],
      'See you tomorrow at 10am! Is there anything that you would like me to focus on?',
    ],
    [[grace, myHome, 4, 'scheduled', 'sent'], 'Could we move the cleaning to Thursday, at the same time?'],
    [
      [omar, myHome, 24, 'completed', 'unread'],
      'There is a small leak under the kitchen sink. I tightened what I could, but a plumber should look at it.',
    ],
    [
      [grace, myHome, 48, 'completed', 'unread'],
      'Cleaning supplies and trash bags are running low. Should I pick some up on my way next time?',
    ],
    [
      [grace, myHome, 50, 'scheduled', 'sent'],
      'Biscuit will be at home while you clean. He only wants to be petted.',
    ],
    [
      [omar, myHome, 72, 'completed', 'read'],
      'All done. The bathrooms are deep-cleaned, and the kitchen floor got some extra work.',
    ],
    [
      [grace, myHome, 74, 'scheduled', 'unread'],
      "I'm at the door, but the garage code doesn't work. Could you let me in?",
    ],
    [
      [grace, myHome, 96, 'scheduled', 'sent'],
      'We have guests this weekend. Could you be more thorough in the guest rooms on Thursday?',
    ],
    [
      [omar, myHome, 100, 'completed', 'unread'],
      'Your vacuum cleaner makes a strange noise. Do you have a new filter or bag for it?',
    ],
    [
      [grace, myHome, 120, 'scheduled', 'unread'],
      "I'm so sorry, I have a family emergency. Could we reschedule to Friday?",
    ],
    [
      [omar, myHome, 144, 'completed', 'unread'],
      'I found a ring under a couch cushion and left it on the kitchen counter.',
    ],
    [
      [grace, myHome, 168, 'completed', 'sent'],
      'That was great. Could you come every Thursday at 10am from now on?',
    ],
  ],
  company: [
    [
      [brightDesk, mainOffice, 2, 'completed', 'read'],
      'The office is clean, and we locked up at 9pm. Have a good night!',
    ],
    [
      [brightDesk, branchOffice, 4, 'scheduled', 'unread'],
      'Some food in the break room fridge has expired. Should we clear it out tonight?',
    ],
    [
      [brightDesk, mainOffice, 24, 'completed', 'unread'],
      'The catered lunch left quite a mess in conference room B. It is all clean again.',
    ],
    [
      [facilityPro, mainOffice, 48, 'completed', 'unread'],
      'Hand towels and soap in the restrooms are running low. Should I add them to the next order?',
    ],
    [
      [brightDesk, branchOffice, 50, 'completed', 'unread'],
      'The air conditioning in the break room was running all night. We switched it off.',
    ],
    [
      [brightDesk, mainOffice, 72, 'scheduled', 'sent'],
      'Board meeting tomorrow! Could you take extra care of the executive conference room tonight?',
    ],
    [
      [facilityPro, mainOffice, 74, 'scheduled', 'unread'],
      'The window crew could come on Saturday morning. Is 8am too early?',
    ],
    [
      [brightDesk, branchOffice, 96, 'completed', 'unread'],
      'There are stains in the carpet near the copy room. Should we get you a quote for a carpet cleaning?',
    ],
    [[brightDesk, mainOffice, 100, 'completed', 'read'], 'All done for tonight. See you on Wednesday!'],
    [
      [facilityPro, mainOffice, 120, 'completed', 'unread'],
      'The lock of the cleaning closet sticks again. I can replace it next week.',
    ],
  ],
};

/** The messages before the newest one. The concierge answers for the account. */
type Line = [from: 'account' | 'concierge' | 'pro', hoursAgo: number, text: string, photo?: string];

const BEDROOM = 'assets/img/demo-bedroom.svg';
const MEETING_ROOM = 'assets/img/demo-meeting-room.svg';

const THREADS: Record<DemoKind, Line[]> = {
  rental: [
    ['pro', 74, "I can't get in, the code of the lockbox doesn't work. Is there a new one?"],
    ['concierge', 73.9, 'Yes, it changed with the last guests. The new code is 4471.'],
    ['pro', 73.8, "I'm in, thank you!"],
    ['pro', 71, 'All done. Fresh linens, and the towels are restocked.', BEDROOM],
    ['account', 70.8, 'That looks wonderful. Thank you, Ana!'],
    ['account', 3, 'The next guests check in at 4pm today. Will that work?'],
  ],
  regular: [
    [
      'account',
      96,
      'We have guests this weekend. Could you be more thorough in the guest rooms on Thursday?',
    ],
    ['pro', 95.5, "Of course! I'll change the sheets too."],
    ['pro', 71, 'The guest room is ready.', BEDROOM],
    ['account', 70.5, "You're the best, Grace."],
  ],
  company: [
    [
      'account',
      72,
      'Board meeting tomorrow! Could you take extra care of the executive conference room tonight?',
    ],
    ['pro', 71.5, "Will do. We'll polish the table and put out fresh glasses."],
    ['pro', 68, 'The room is ready for the board.', MEETING_ROOM],
    ['concierge', 67.9, 'Thank you! The extra hour is added to your next bill.'],
  ],
};

const ACCOUNT = 543457;
const host: ChatRoomMember = { id: 541222, type: 'CustomerMember', first_name: 'Marlow', last_name: 'Ortiz' };

/** The newest conversation first. */
export function demoConversations(kind: DemoKind): LatestMessagesEntry[] {
  return CONVERSATIONS[kind].map(([[pro, property, hoursAgo, state, status], text], index) => {
    const jobId = 2_000_100 + index * 100;
    const proJobId = jobId + 1000;
    const sent_at = timeAgo(hoursAgo);
    return {
      type: 'homekeeper_job',
      chat_rooms: [
        {
          key: `homekeeper_job_id-${proJobId}`,
          type: 'homekeeper_job',
          data: {
            job_id: jobId,
            team_id: pro.main_team_id,
            homekeeper_id: pro.id,
            homekeeper_job_id: proJobId,
            customer_account_id: ACCOUNT,
          },
          all_chat_room_members: [memberOf(pro), host],
          last_chat_room_message: {
            ...message(700_001 + index, status === 'sent' ? host : memberOf(pro), sent_at, text),
            is_read: status !== 'unread',
          },
        },
      ],
      job: {
        id: jobId,
        state,
        address_id: property.id,
        is_private: true,
        timezone_name: property.timezone,
        start_datetime: sent_at,
      },
    };
  });
}

/** The messages of the newest conversation, the oldest first. */
export function demoThread(kind: DemoKind): SharedInboxMessage[] {
  const room = demoConversations(kind)[0]?.chat_rooms[0];
  if (!room) return [];
  const [pro = host] = room.all_chat_room_members;
  const lines = THREADS[kind].map(([from, hoursAgo, text, photo], index) => ({
    ...message(710_001 + index, from === 'pro' ? pro : host, timeAgo(hoursAgo), text, photo),
    ...(from === 'concierge' && { was_sent_by: from }),
  }));
  return [...lines, room.last_chat_room_message];
}

function message(
  id: number,
  from_member: ChatRoomMember,
  sent_at: string,
  text: string,
  photo?: string,
): SharedInboxMessage {
  const content = { text, files: photo ? [new URL(photo, document.baseURI).href] : [] };
  return { id, type: 'text', sent_at, is_read: true, is_internal: false, from_member, content };
}

function memberOf({ id, first_name, last_name }: Pro): ChatRoomMember {
  return { id, type: 'Homekeeper', first_name, last_name };
}

function timeAgo(hours: number): string {
  return new Date(Date.now() - hours * 3_600_000).toISOString();
}
