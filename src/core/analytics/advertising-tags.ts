import { environment } from '../environment/environment';
import { outgoingAddress } from './outgoing-address';

/** Command queues for outside scripts, under the names that the scripts look for. */
interface AdvertisingWindow {
  dataLayer?: unknown[];
  uetq?: unknown[];
  UET?: new (options: { ti: string; q: unknown[] }) => unknown[];
  fbq?: Pixel;
  _fbq?: Pixel;
}

interface Pixel {
  (...command: unknown[]): void;
  callMethod?: (...command: unknown[]) => void;
  queue: unknown[];
  push: Pixel;
  loaded: true;
  version: string;
}

const page = window as unknown as AdvertisingWindow;

/** Sends a command to the Google tag. Each tag loads with its first command, in production only. */
export function googleTag(...command: unknown[]): void {
  const id = environment.google_analytics_id;
  if (!isWanted(id)) return;
  if (!page.dataLayer) {
    page.dataLayer = [];
    load(`https://www.googletagmanager.com/gtag/js?id=${encodeURIComponent(id)}`);
  }
  // The tag takes commands only as `arguments` objects, not as arrays.
  (function (..._command: unknown[]) {
    // eslint-disable-next-line prefer-rest-params
    page.dataLayer?.push(arguments);
  })(...command);
}

/** Sends a command to Microsoft Bing's tag. */
export function bingTag(...command: unknown[]): void {
  const id = environment.bing_uet_id;
  if (!isWanted(id)) return;
  if (!page.uetq) {
    const queue: unknown[] = (page.uetq = []);
    load('https://bat.bing.com/bat.js', () => {
      if (!page.UET) return;
      page.uetq = new page.UET({ ti: id, q: queue });
      page.uetq.push('pageLoad');
    });
  }
  page.uetq.push(...command);
}

/** Sends a command to the Facebook pixel. */
export function facebookPixel(...command: unknown[]): void {
  const id = environment.facebook_pixel_id;
  if (!isWanted(id)) return;
  if (!page.fbq) {
    const pixel = ((...args: unknown[]) =>
      pixel.callMethod ? pixel.callMethod(...args) : pixel.queue.push(args)) as Pixel;
    page.fbq = page._fbq = Object.assign(pixel, { queue: [], push: pixel, loaded: true, version: '2.0' });
    load('https://connect.facebook.net/en_US/fbevents.js');
    pixel('init', id);
  }
  page.fbq(...command);
}

/** The tags read the page's address themselves, so no tag may start while the address holds a secret. */
function isWanted(id: string): boolean {
  return environment.production && id !== '' && outgoingAddress(location.href) === location.href;
}

function load(address: string, onLoad?: () => void): void {
  const script = document.createElement('script');
  script.async = true;
  script.src = address;
  if (onLoad) script.onload = onLoad;
  document.head.append(script);
}
