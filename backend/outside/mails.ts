import { z } from 'zod';
import { now } from '../clock.ts';
import { optionalText, type App } from '../http.ts';
import { query } from '../query.ts';
import { kind, platform, type Store } from '../store.ts';

interface Mail {
  to: string;
  subject: string;
  text: string;
  /** The addresses of attached pictures. */
  attachments?: string[];
  sent_at: string;
}

const mails = kind<Mail>('mail');

/** Replaces the mail service: nothing leaves the machine, and /local/mails lists every mail. */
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
    // Adds the server's address to links of samples, which are made before the server knows it.
    const withLinks = (mail: Mail) => ({ ...mail, text: mail.text.replaceAll(': /', `: ${c.var.address}/`) });
    const sent = c.var.store.list(mails, platform).reverse().map(withLinks);
    return c.json(to ? sent.filter((mail) => mail.to.toLowerCase() === to) : sent);
  });
}
