import { randomUUID } from 'node:crypto';
import { upgradeWebSocket } from '@hono/node-server';
import type { WSContext, WSEvents } from 'hono/ws';
import { z } from 'zod';
import { nowInMs } from '../clock.ts';
import type { App, BackEnd } from '../http.ts';
import type { Store } from '../store.ts';
import { clientMessage, Talk, type LiveRecord, type Script, type Sight, type ToolCall } from './live-talk.ts';

// Replaces the live speech service, and speaks its protocol, because the application uses the vendor's client.

/** In ms. */
const tokenLife = 30 * 60 * 1000;
const closeCodes = { invalidData: 1007, refused: 1008, serverFault: 1011 };

const setupMessage = z.object({
  setup: z.object({
    model: z.string(),
    sessionResumption: z.object({ handle: z.string().optional() }).optional(),
  }),
});

interface Grant {
  tools: string[];
  expiresAt: number;
  /** The conversations, by resumption handle. */
  talks: Map<string, Talk>;
}

interface LiveService {
  grants: Map<string, Grant>;
  connections: Map<WSContext, Talk>;
  script: Script;
  record: LiveRecord;
}

const services = new WeakMap<Store, LiveService>();

function serviceOf({ store }: BackEnd): LiveService {
  if (!services.has(store)) {
    services.set(store, {
      grants: new Map(),
      connections: new Map(),
      script: { sights: [] },
      record: { texts: [], answers: [], spoken: [], audioChunks: 0, frames: 0 },
    });
  }
  return services.get(store) as LiveService;
}

/** Makes a token for sessions whose model may call these tools. */
export function issueLiveToken(backEnd: BackEnd, tools: string[], life = tokenLife): string {
  const { grants } = serviceOf(backEnd);
  for (const [token, { expiresAt }] of grants) if (expiresAt <= nowInMs()) grants.delete(token);
  // The vendor's client recognises a short-lived token by this beginning.
  const token = `auth_tokens/${randomUUID()}`;
  grants.set(token, { tools, expiresAt: nowInMs() + life, talks: new Map() });
  return token;
}

export function liveModel(app: App): void {
  app.get(
    '/local/live/ws/:method',
    upgradeWebSocket((c) => connection(serviceOf(c.var as BackEnd), c.req.query('access_token') ?? '')),
  );
}

function connection(service: LiveService, token: string): WSEvents {
  function setUp(socket: WSContext, message: unknown): void {
    const handle = setupMessage.parse(message).setup.sessionResumption?.handle;
    const grant = service.grants.get(token);
    if (!grant || grant.expiresAt <= nowInMs())
      return socket.close(closeCodes.refused, 'The token is unknown or has expired.');
    const talk = handle ? grant.talks.get(handle) : new Talk(grant.tools, service.script, service.record);
    if (!talk) return socket.close(closeCodes.refused, 'There is no such session to resume.');

    for (const [other, itsTalk] of service.connections) if (itsTalk === talk) end(other);
    const send = (answer: object) => socket.send(JSON.stringify(answer));
    const newHandle = randomUUID();
    grant.talks.set(newHandle, talk);
    service.connections.set(socket, talk);
    talk.connect(send);
    send({ setupComplete: {} });
    send({ sessionResumptionUpdate: { newHandle, resumable: true } });
  }

  function end(socket: WSContext): void {
    service.connections.get(socket)?.connect(undefined);
    service.connections.delete(socket);
    socket.close();
  }

  return {
    onMessage({ data }, socket) {
      try {
        const message: unknown = JSON.parse(z.string().parse(data));
        const talk = service.connections.get(socket);
        if (talk) talk.receive(clientMessage.parse(message));
        else setUp(socket, message);
      } catch (error) {
        if (!(error instanceof SyntaxError || error instanceof z.ZodError)) throw error;
        socket.close(closeCodes.invalidData, 'This message is not valid.');
      }
    },
    onClose: (_, socket) => end(socket),
  };
}

/** For tests: sets the words of the next utterances. From now on, other sounds are ignored. */
export function willHear(backEnd: BackEnd, ...words: string[]): void {
  (serviceOf(backEnd).script.words ??= []).push(...words);
}

/** For tests: sets what the next scan finds. */
export function willSee(backEnd: BackEnd, ...sights: Sight[]): void {
  serviceOf(backEnd).script.sights.push(...sights);
}

/** For tests: lets the model of every open session make these calls, in one message. */
export function modelCalls(backEnd: BackEnd, ...calls: ToolCall[]): void {
  for (const talk of serviceOf(backEnd).connections.values()) talk.callLater(calls);
}

/** For tests: cuts the connection of every open session. */
export function dropConnection(backEnd: BackEnd): void {
  for (const socket of serviceOf(backEnd).connections.keys()) socket.close(closeCodes.serverFault);
}

/** For tests: what the model has received and said in all sessions, and how many are open. */
export function liveRecord(backEnd: BackEnd): LiveRecord & { openSessions: number } {
  const { record, connections } = serviceOf(backEnd);
  return { ...record, openSessions: connections.size };
}
