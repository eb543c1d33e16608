import { mkdirSync, renameSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';
import type { Page } from '@playwright/test';

const RATE = 16_000;

/** The browser's own beep never pauses for a second. This is 1.5 s of tone and 3 s of silence, and it repeats. */
function speech(): Buffer {
  const pcm = Buffer.alloc(4.5 * RATE * 2);
  for (let index = 0; index < 1.5 * RATE; index++)
    pcm.writeInt16LE(Math.round(16_000 * Math.sin((2 * Math.PI * 440 * index) / RATE)), index * 2);
  const header = Buffer.from('RIFF....WAVEfmt ....................data....');
  header.writeUInt32LE(36 + pcm.length, 4);
  header.writeUInt32LE(16, 16);
  // Plain PCM on one channel, of two bytes a sample.
  header.writeUInt16LE(1, 20);
  header.writeUInt16LE(1, 22);
  header.writeUInt32LE(RATE, 24);
  header.writeUInt32LE(RATE * 2, 28);
  header.writeUInt16LE(2, 32);
  header.writeUInt16LE(16, 34);
  header.writeUInt32LE(pcm.length, 40);
  return Buffer.concat([header, pcm]);
}

/** A new scene each second: three greys in turn. */
function film(): Buffer {
  const [width, height, framesPerSecond] = [64, 48, 5];
  const frame = (grey: number) =>
    Buffer.concat([
      Buffer.from('FRAME\n'),
      Buffer.alloc(width * height, grey),
      Buffer.alloc((width * height) / 2, 128),
    ]);
  return Buffer.concat([
    Buffer.from(`YUV4MPEG2 W${width} H${height} F${framesPerSecond}:1 Ip A1:1 C420jpeg\n`),
    ...[30, 130, 230].flatMap((grey) => Array<Buffer>(framesPerSecond).fill(frame(grey))),
  ]);
}

/** Written aside first: another worker's browser may be reading it. */
function fileOf(name: string, content: Buffer): string {
  mkdirSync('.cache/devices', { recursive: true });
  const path = resolve('.cache/devices', name);
  writeFileSync(`${path}.${process.pid}`, content);
  renameSync(`${path}.${process.pid}`, path);
  return path;
}

/** The arguments that give a browser a microphone and a camera. */
export const fakeDevices = (): string[] => [
  // The lean browser has no other way to allow them.
  '--use-fake-ui-for-media-stream',
  '--use-fake-device-for-media-stream',
  `--use-file-for-fake-audio-capture=${fileOf('speech.wav', speech())}`,
  `--use-file-for-fake-video-capture=${fileOf('film.y4m', film())}`,
];

interface DeviceLog {
  tracks: MediaStreamTrack[];
  playedSeconds: number;
}

declare const deviceLog: DeviceLog;

/** Call it before the page is opened. Returns a look at what the page has done with the devices. */
export async function watchDevices(page: Page) {
  await page.addInitScript(() => {
    const log: DeviceLog = { tracks: [], playedSeconds: 0 };
    Object.assign(window, { deviceLog: log });
    const getUserMedia = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices);
    navigator.mediaDevices.getUserMedia = async (constraints) => {
      const stream = await getUserMedia(constraints);
      log.tracks.push(...stream.getTracks());
      return stream;
    };
    window.AudioBufferSourceNode = class extends AudioBufferSourceNode {
      override start(when?: number) {
        this.addEventListener('ended', () => (log.playedSeconds += this.buffer?.duration ?? 0));
        super.start(when);
      }
    };
  });
  return () =>
    page.evaluate(() => ({
      asked: deviceLog.tracks.length,
      open: deviceLog.tracks.filter(({ readyState }) => readyState === 'live').map(({ kind }) => kind),
      playedSeconds: deviceLog.playedSeconds,
    }));
}
