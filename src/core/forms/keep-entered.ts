import { inject, untracked } from '@angular/core';
import { type AbstractControl, PristineChangeEvent, ValueChangeEvent } from '@angular/forms';
import { audit, filter } from 'rxjs';
import { PageParams } from '../navigation/page-params';
import { putBack } from './put-back';

/** Passwords, and what opens a home: the browser writes its history to the disk. */
const SECRETS = ['password', 'home_access', 'home_close'];

/**
 * What is typed stays in the page's parameter `entered` until it is saved, and so outlives a reload and other pages on
 * top. A form that shows what is stored gives its changes only. Not for cards and bank accounts. Call it where `inject()`
 * works.
 *
 *     keepEntered(this.form);
 *     keepEntered(this.form, () => this.submission.changes());
 */
export function keepEntered(form: AbstractControl, read: () => unknown = () => form.value): void {
  const params = inject(PageParams);
  putBack(form, params.get('entered'));
  // Not only while the page is there: it may be left while its save is still under way.
  form.events
    .pipe(
      filter((event) => event instanceof ValueChangeEvent || event instanceof PristineChangeEvent),
      // An effect that locks the form must not run again for what is noted here.
      filter(() => form.dirty || untracked(() => params.get('entered')) !== undefined),
      // What fills or saves a form changes many fields at once.
      audit(() => Promise.resolve()),
    )
    .subscribe((event) => {
      // A form that is locked while it is sent counts as pristine, too.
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
