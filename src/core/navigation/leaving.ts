import { inject, Injectable, InjectionToken } from '@angular/core';
import { Router } from '@angular/router';
import { CustomNavController } from './custom-nav-controller';
import { KeptPages } from './kept-pages';
import { PageInWindow } from './page-in-window';
import { PageLocation } from './page-location';
import type { PageValues } from './page-params';

/** Asks whether to discard what was entered, and runs `discard` if so. */
export const DISCARD_QUESTION = new InjectionToken<(discard: () => unknown) => unknown>('DISCARD_QUESTION');

const forms = new WeakMap<Element, () => boolean>();

/** Notes a form, and how to tell whether a person has entered something. */
export function noteForm(form: Element, isEntered: () => boolean): void {
  forms.set(form, isEntered);
}

/**
 * Whether this part of the page has input that is neither saved nor being saved now. A panel or form that fades out has
 * none: the person has left it.
 */
export function holdsEntries(place: Element | undefined, except?: Element): boolean {
  if (!place || place.querySelector('button[aria-busy="true"]')) return false;
  return [...place.querySelectorAll('form')].some(
    (form) => !except?.contains(form) && !form.closest('.closing') && forms.get(form)?.(),
  );
}

/**
 * Lets people leave pages and modals, and asks first if they would lose something. A page that is done closes without
 * this service.
 */
@Injectable({ providedIn: 'root' })
export class Leaving {
  private readonly current = inject(PageInWindow);
  private readonly navCtrl = inject(CustomNavController);
  private readonly ask = inject(DISCARD_QUESTION, { optional: true });
  private readonly kept = inject(KeptPages);
  private readonly router = inject(Router);

  /** Whether something was entered in the right side panel, its covered pages included. The panel sets this. */
  panelHoldsEntries = () => false;

  constructor() {
    const location = inject(PageLocation);
    location.takeSteps({
      wants: (step) => step === 'back' && holdsEntries(this.current.place?.()),
      take: () => void this.leave(true, () => location.back()),
    });
  }

  /** Runs `go` at once, or asks first if something would be lost. */
  leave(losesEntries: boolean, go: () => unknown): unknown {
    return losesEntries && this.ask ? this.ask(go) : go();
  }

  /** Leaves everything that is open, for the page at `next` or out of the account. */
  leaveAll(go: () => unknown, next?: string): unknown {
    const isKept = next && this.kept.keeps(this.router.url, next);
    const page = isKept ? this.current.place?.() : undefined;
    return this.leave(this.panelHoldsEntries() || holdsEntries(document.body, page), go);
  }

  /** Follows the back arrow of the page that fills the window. What the page hands back in `values` is not lost. */
  leavePage(path: string | null | undefined, values: PageValues): unknown {
    const losesEntries = !Object.keys(values).length && holdsEntries(this.current.place?.());
    return this.leave(losesEntries, () =>
      path ? this.navCtrl.navigateBack(path, values) : this.navCtrl.back(values),
    );
  }
}
