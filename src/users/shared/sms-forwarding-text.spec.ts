import { type SmsForwardingPage, smsForwardingText } from './sms-forwarding-text';

it.each<[SmsForwardingPage, boolean, boolean, string, RegExp]>([
  ['messages', true, true, 'disabled', /edit Notification Settings\.$/],
  ['notification-settings', true, false, 'disabled', /when messages are received\.$/],
  ['messages', false, true, 'enabled', /pros or guests.*directly there\.$/],
  ['notification-settings', false, false, 'enabled', /from pros to.*may be unnecessary\.$/],
])('explains SMS forwarding on %s (members %s, rental %s)', (page, hasMembers, isRental, state, tooltip) => {
  const text = smsForwardingText(page, { hasMembers, isRental });
  expect(text?.helper).toBe(`SMS forwarding ${state}`);
  expect(text?.tooltip).toMatch(tooltip);
});
