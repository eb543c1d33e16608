// What the chat itself says to the model.
import type { ChatMessage } from '~/concierge/shared/chat-session';

export const PROCESSING = '[PROCESSING]';
export const ESCALATED = '[ESCALATED]';
/** Makes the model call a tool, whose answer it then reads aloud. */
export const WAKE_UP = '.';
// Not translated: it is for the model.
export const APOLOGY = "I'm sorry, I couldn't process that. Could you try again?";
// Not translated: it is for the model.
export const SEE_THE_CHAT = 'Information has been sent to the user in the chat.';

export const VIDEO_CONTEXT =
  '[Video mode enabled] The user is showing you their home through the camera. Wait for the user to point the camera at something and ask you to identify it. Do NOT proactively suggest or add assets — only use the add_asset tool when you are highly confident you can clearly see a specific appliance or asset in the frame AND the user has asked you to add it. If you are unsure, ask the user what they are showing you instead of guessing.';
export const SCAN_REQUEST =
  "[Scan requested] The user pressed the Scan button. Carefully analyze THIS specific frame and identify any home assets or appliances you can clearly see. Use the add_asset tool for each one you are confident about. If you don't see any recognizable assets, say so.";

export const wrongDetection = (name: string): string =>
  `[Wrong detection] The object you identified as "${name}" is incorrect. Please look at the current frame again more carefully and try to identify what is actually there.`;

const SYSTEM_PREFIXES = [
  '[User context',
  '[Video mode enabled',
  '[Scan requested',
  '[Wrong detection',
  '[CORE-AGENT',
];

export function isSystemCommand(text: string): boolean {
  return SYSTEM_PREFIXES.some((prefix) => text.startsWith(prefix));
}

export function stripUrlsForVoice(text: string): string {
  return text
    .replace(/https?:\/\/[^\s)]*/g, '')
    .replace(/\s{2,}/g, ' ')
    .trim();
}

// Not translated: it is for the model.
export function conversationHistory(messages: readonly ChatMessage[]): string {
  const lines = messages
    .filter(({ content }) => !isSystemCommand(content))
    .map(({ role, content }) => `${role === 'user' ? 'User' : 'Core-Agent'}: ${content}`);
  return lines.join('\n') || 'No prior conversation history.';
}

interface UserFacts {
  name: string | null;
  email: string | null;
  accountType: string | null;
  isRental: boolean;
  properties: { id: number; name: string }[];
}

export function userContext({ name, email, accountType, isRental, properties }: UserFacts): string {
  const addresses = properties.map((property) => `${property.name} (ID: ${property.id})`).join(', ');
  const pieces = [
    `User name: ${name ?? ''}`.trim(),
    email && `Email: ${email}`,
    `Account type: ${accountType ?? ''}`,
    `Rental client: ${isRental}`,
    addresses && `Addresses: ${addresses}`,
  ];
  return `[User context] ${pieces.filter(Boolean).join('. ')}.`;
}
