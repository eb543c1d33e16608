import { inject, untracked } from '@angular/core';
import { type AbstractControl, PristineChangeEvent, ValueChangeEvent } from '@angular/forms';
import { audit, filter } from 'rxjs';
import { PageParams } from '../navigation/page-params';
import { putBack } from './put-back';

/** Fields that are not kept, as the browser writes its history to the disk: passwords, and the way into a home. */
const SECRETS = ['password', 'home_access', 'home_close'];

/**
 * Keeps typed input in the page's parameter `entered` until it is saved, so that it outlives a reload and other pages
 * on top. If the form shows stored values, let `read` return the changes only. Not for cards and bank accounts. Call
 * this where `inject()` works.
 *
 *     keepEntered(this.form);
 *     keepEntered(this.form, () => this.submission.changes());
 */
export function keepEntered(form: AbstractControl, read: () => unknown = () => form.value): void {
  const params = inject(PageParams);
  putBack(form, params.get('entered'));
  // Still listens when the page has ended: its save may be under way.
  form.events
    .pipe(
      filter((event) => event instanceof ValueChangeEvent || event instanceof PristineChangeEvent),
      // Untracked: an effect that locks the form must not run again when `entered` changes.
      filter(() => form.dirty || untracked(() => params.get('entered')) !== undefined),
      // Filling or saving a form changes many fields at once, but one event is enough.
      audit(() => Promise.resolve()),
    )
    .subscribe((event) => {
      // A form is also pristine while it is locked for sending.
      const isSaved = event instanceof PristineChangeEvent && event.pristine && form.enabled;
      params.setEntered({ entered: isSaved ? undefined : withoutSecrets(read()) });
    });
}

function withoutSecrets(entered: unknown): unknown {
  if (Array.isArray(entered)) return entered.map(withoutSecrets);
  if (Object.getPrototypeOf(entered ?? '') !== Object.prototype) return entered;
  const fields = Object.entries(entered as object).filter(([name]) => !SECRETS.includes(name));
  return Object.fromEntries(fields.map(([name, value]) => [name, withoutSecrets(value)]));
}
