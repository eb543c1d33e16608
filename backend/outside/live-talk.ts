import { z } from 'zod';

// A conversation with the stand-in for the live speech model. The stand-in understands nothing: it follows the
// instructions mechanically, takes any sound for an utterance, and hums.

const media = (mimeType: string) => z.object({ data: z.base64(), mimeType: z.literal(mimeType) });

export const clientMessage = z.object({
  clientContent: z
    .object({
      turns: z.array(z.object({ parts: z.array(z.object({ text: z.string() })) })),
      turnComplete: z.boolean(),
    })
    .optional(),
  realtimeInput: z
    .object({
      audio: media('audio/pcm;rate=16000').optional(),
      // The first three bytes of every JPEG file.
      video: media('image/jpeg')
        .refine(({ data }) => data.startsWith('/9j/'))
        .optional(),
    })
    .optional(),
  toolResponse: z
    .object({
      functionResponses: z.array(
        z.object({ id: z.string(), name: z.string(), response: z.object({ result: z.string() }) }),
      ),
    })
    .optional(),
});

export interface ToolCall {
  name: string;
  args?: object;
}

export interface Sight {
  name: string;
  category: string;
  address_id: number;
}

/** What tests let the model hear and see. */
export interface Script {
  /** What the next utterances say. If set, all sounds after these utterances are ignored. */
  words?: string[];
  sights: Sight[];
}

export interface LiveRecord {
  texts: string[];
  answers: { name: string; result: string }[];
  spoken: string[];
  audioChunks: number;
  frames: number;
}

/** In ms. The application ignores calls that come sooner after the connection opens. */
const quietTime = 5000;
const heardRate = 16_000;
const spokenRate = 24_000;
/** On a scale up to 32,768. */
const faintestSound = 300;
const secondsPerLetter = 0.03;

export class Talk {
  private readonly tools: string[];
  private readonly script: Script;
  private readonly record: LiveRecord;

  private send?: (message: object) => void;
  private quiet: NodeJS.Timeout | 'not begun' | 'over' = 'not begun';
  /** The ids of open tool calls. The next step waits until all calls are answered. */
  private readonly unanswered = new Set<string>();
  private readonly steps: (() => void)[] = [];
  private callCount = 0;
  private soundSeconds = 0;
  private silenceSeconds = 0;
  private hasFrame = false;

  constructor(tools: string[], script: Script, record: LiveRecord) {
    this.tools = tools;
    this.script = script;
    this.record = record;
  }

  /** Continues the talk over this connection. Without a connection, pauses the talk. */
  connect(send: ((message: object) => void) | undefined): void {
    if (typeof this.quiet !== 'string') clearTimeout(this.quiet);
    this.quiet = 'not begun';
    this.send = send;
  }

  receive({ clientContent, realtimeInput, toolResponse }: z.output<typeof clientMessage>): void {
    // Starts the quiet time at the first message, when the application's own timer surely runs.
    if (this.quiet === 'not begun') {
      this.quiet = setTimeout(() => {
        this.quiet = 'over';
        this.proceed();
      }, quietTime).unref();
    }
    for (const { text } of clientContent?.turns.flatMap(({ parts }) => parts) ?? []) {
      this.record.texts.push(text);
      if (clientContent?.turnComplete) this.read(text);
    }
    if (realtimeInput?.audio) this.listen(Buffer.from(realtimeInput.audio.data, 'base64'));
    if (realtimeInput?.video) {
      this.record.frames++;
      this.hasFrame = true;
    }
    for (const { id, name, response } of toolResponse?.functionResponses ?? []) {
      if (this.unanswered.delete(id)) this.takeAnswer(name, response.result);
    }
    this.proceed();
  }

  /** Makes these calls in one message when it is their turn, whether the token declares the tools or not. */
  callLater(calls: ToolCall[]): void {
    this.steps.push(() => this.call(calls));
    this.proceed();
  }

  private proceed(): void {
    while (this.quiet === 'over' && !this.unanswered.size && this.steps.length) this.steps.shift()?.();
  }

  private read(text: string): void {
    if (text === 'Session started.') this.use([{ name: 'get_conversation_history' }]);
    else if (text === '.')
      this.steps.push(() => this.use([{ name: 'send_transcript', args: { transcript: text } }]));
    else if (text.startsWith('[Scan requested]') && this.hasFrame)
      this.steps.push(() =>
        this.use(this.script.sights.splice(0).map((args) => ({ name: 'add_asset', args }))),
      );
  }

  private listen(pcm: Buffer): void {
    this.record.audioChunks++;
    const count = Math.floor(pcm.length / 2);
    let energy = 0;
    for (let index = 0; index < count; index++) energy += pcm.readInt16LE(index * 2) ** 2;

    if (Math.sqrt(energy / count) > faintestSound) {
      this.soundSeconds += count / heardRate;
      this.silenceSeconds = 0;
      return;
    }
    this.silenceSeconds += count / heardRate;
    if (!this.soundSeconds || this.silenceSeconds < 1) return;

    const transcript = this.script.words ? this.script.words.shift() : noWords(this.soundSeconds);
    this.soundSeconds = 0;
    if (transcript === undefined) return;
    this.steps.push(() => {
      this.send?.({ serverContent: { inputTranscription: { text: transcript } } });
      this.use([{ name: 'send_transcript', args: { transcript } }]);
    });
  }

  private takeAnswer(name: string, result: string): void {
    this.record.answers.push({ name, result });
    if (!['send_transcript', 'check_response'].includes(name) || result.includes('[ESCALATED]')) return;
    if (result.includes('[PROCESSING]')) this.steps.unshift(() => this.use([{ name: 'check_response' }]));
    else this.speak(result);
  }

  private speak(text: string): void {
    this.record.spoken.push(text);
    const pcm = tone(text.length * secondsPerLetter);
    for (let start = 0; start < pcm.length; start += spokenRate) {
      const data = pcm.toString('base64', start, start + spokenRate);
      const inlineData = { data, mimeType: `audio/pcm;rate=${spokenRate}` };
      this.send?.({ serverContent: { modelTurn: { parts: [{ inlineData }] } } });
    }
    this.send?.({ serverContent: { outputTranscription: { text } } });
    this.send?.({ serverContent: { turnComplete: true } });
  }

  /** Calls tools, but only those that the token declares: a model knows no others. */
  private use(calls: ToolCall[]): void {
    this.call(calls.filter(({ name }) => this.tools.includes(name)));
  }

  private call(calls: ToolCall[]): void {
    const functionCalls = calls.map(({ name, args = {} }) => ({
      id: `call-${++this.callCount}`,
      name,
      args,
    }));
    for (const { id } of functionCalls) this.unanswered.add(id);
    if (functionCalls.length) this.send?.({ toolCall: { functionCalls } });
  }
}

function noWords(seconds: number): string {
  const whole = Math.max(1, Math.round(seconds));
  return `(Speech of ${whole} ${whole === 1 ? 'second' : 'seconds'}. The local stand-in understands no words.)`;
}

function tone(seconds: number): Buffer {
  const count = Math.round(seconds * spokenRate);
  const pcm = Buffer.alloc(count * 2);
  for (let index = 0; index < count; index++)
    pcm.writeInt16LE(Math.round(600 * Math.sin((2 * Math.PI * 220 * index) / spokenRate)), index * 2);
  return pcm;
}
