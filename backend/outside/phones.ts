import { randomUUID } from 'node:crypto';
import type { BackEnd } from '../http.ts';
import { roomWith, type Party, type Texter } from '../inbox/rooms.ts';
import { receive } from '../inbox/writing.ts';
import { roomPicture } from '../pictures.ts';
import { chatRooms } from '../records/chat-room.ts';
import type { Message } from '../records/message.ts';
import type { Store, Stored } from '../store.ts';
import { fileAddress } from './object-storage.ts';

interface Text extends Texter {
  text?: string;
  /** Adds a picture to the text. Each number shows another room. */
  motif?: number;
}

/**
 * Sends a text to one of the account's smart numbers. If the phone had stopped texts, the account can write to it
 * again.
 */
export function textArrives(backEnd: BackEnd, account: number, text: Text): Stored<Message> {
  const { store } = backEnd;
  const { number_type, phone_number, motif, ...said } = text;
  const texter = { number_type, phone_number };
  return store.transaction(() => {
    const { id } = roomWith(store, account, texter);
    store.update(chatRooms, account, id, { has_stopped_texts: false });
    const files = motif === undefined ? [] : [textedPicture(store, motif)];
    return receive(backEnd, account, texter, { ...said, files });
  });
}

/** Stores the picture as the messaging provider would: under a name without an extension. */
function textedPicture(store: Store, motif: number): string {
  const address = fileAddress(`texts/Media/ME${randomUUID().replaceAll('-', '')}`);
  store.saveFile(address, { type: 'image/svg+xml', metadata: {}, body: roomPicture(motif) });
  return address;
}

/** Ends a call from a pro, or from a phone to a smart number. `duration` is in seconds. */
export function callEnds(
  backEnd: BackEnd,
  account: number,
  { duration, ...party }: Party & { duration: number },
): Stored<Message> {
  const said = { type: 'phone_call', text: 'Call finished.', phone_status: { duration } } as const;
  return receive(backEnd, account, party, said);
}

/** Stops texts from the smart number to this phone. What the account then writes is not delivered. */
export function stopTexts({ store }: BackEnd, account: number, texter: Texter): void {
  store.update(chatRooms, account, roomWith(store, account, texter).id, { has_stopped_texts: true });
}
