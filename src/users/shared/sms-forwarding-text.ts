import { translate } from '~/core/translation/translation-service';

export type SmsForwardingPage = 'messages' | 'notification-settings';

export interface SmsForwardingText {
  /** The status, in English. */
  helper: string;
  /** Explains the status, translated. */
  tooltip: string;
}

const TOOLTIPS = {
  messages: {
    shared:
      'SMS forwarding cannot work when you have multiple team members on your account. To get SMS notifications, edit Notification Settings.',
    rental:
      'We forward chats from pros or guests to your SMS (in supported countries), and you can reply directly there.',
    other:
      'We forward chats from pros to your SMS (in supported countries), and you can reply directly there.',
  },
  'notification-settings': {
    shared:
      'SMS forwarding cannot work when you have multiple team members on your account, but enable SMS notifications will send alerts when messages are received.',
    rental:
      'We forward chats from pros or guests to your SMS (in supported countries), and you can reply directly there. SMS notifications may be unnecessary.',
    other:
      'We forward chats from pros to your SMS (in supported countries), and you can reply directly there. SMS notifications may be unnecessary.',
  },
};

/** Undefined if the page has no text about SMS forwarding. Chats are forwarded only while no group has members. */
export function smsForwardingText(
  page: SmsForwardingPage,
  { hasMembers, isRental }: { hasMembers: boolean; isRental: boolean },
): SmsForwardingText | undefined {
  if (!Object.hasOwn(TOOLTIPS, page)) return undefined;
  const { shared, rental, other } = TOOLTIPS[page];
  return hasMembers
    ? { helper: 'SMS forwarding disabled', tooltip: translate(shared) }
    : { helper: 'SMS forwarding enabled', tooltip: translate(isRental ? rental : other) };
}
