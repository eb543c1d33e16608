import { z } from 'zod';
import { now } from '../clock.ts';
import { optionalText, type App } from '../http.ts';
import { query } from '../query.ts';
import { kind, platform, type Store } from '../store.ts';

interface Mail {
  to: string;
  subject: string;
  text: string;
  /** The addresses of its pictures. */
  attachments?: string[];
  sent_at: string;
}

const mails = kind<Mail>('mail');

/** Stands in for the mail service: nothing leaves the machine, every mail is listed at /local/mails. */
export function sendMail(
  store: Store,
  to: string,
  subject: string,
  text: string,
  attachments: string[] = [],
): void {
  store.create(mails, platform, {
    to,
    subject,
    text,
    ...(attachments.length && { attachments }),
    sent_at: now(),
  });
}

export function outbox(app: App): void {
  app.get('/local/mails', (c) => {
    const to = query(c, z.object({ to: optionalText })).to?.toLowerCase();
    // The samples are made before the server has its address.
    const withLinks = (mail: Mail) => ({ ...mail, text: mail.text.replaceAll(': /', `: ${c.var.address}/`) });
    const sent = c.var.store.list(mails, platform).reverse().map(withLinks);
    return c.json(to ? sent.filter((mail) => mail.to.toLowerCase() === to) : sent);
  });
}
