import { inject, Injectable, InjectionToken } from '@angular/core';
import { Router } from '@angular/router';
import { CustomNavController } from './custom-nav-controller';
import { KeptPages } from './kept-pages';
import { PageInWindow } from './page-in-window';
import { PageLocation } from './page-location';
import type { PageValues } from './page-params';

/** Asks whether what was entered may go, and runs `discard` if so. */
export const DISCARD_QUESTION = new InjectionToken<(discard: () => unknown) => unknown>('DISCARD_QUESTION');

const forms = new WeakMap<Element, () => boolean>();

/** Notes how to tell whether a person has entered something in this form. */
export function noteForm(form: Element, isEntered: () => boolean): void {
  forms.set(form, isEntered);
}

/** Whether a person has entered something in this place that no save has taken, nor is taking now. */
export function holdsEntries(place: Element | undefined, except?: Element): boolean {
  if (!place || place.querySelector('button[aria-busy="true"]')) return false;
  return [...place.querySelectorAll('form')].some((form) => !except?.contains(form) && forms.get(form)?.());
}

/** The frame's way out of pages and modals, for a person who leaves them. What is done leaves by itself. */
@Injectable({ providedIn: 'root' })
export class Leaving {
  private readonly current = inject(PageInWindow);
  private readonly navCtrl = inject(CustomNavController);
  private readonly ask = inject(DISCARD_QUESTION, { optional: true });
  private readonly kept = inject(KeptPages);
  private readonly router = inject(Router);

  /** Whether something was entered in the right side panel, also in its covered pages. Set by the panel. */
  panelHoldsEntries = () => false;

  constructor() {
    const location = inject(PageLocation);
    location.takeSteps({
      wants: (step) => step === 'back' && holdsEntries(this.current.place?.()),
      take: () => void this.leave(true, () => location.back()),
    });
  }

  /** Goes at once, or asks first when something would be lost. */
  leave(losesEntries: boolean, go: () => unknown): unknown {
    return losesEntries && this.ask ? this.ask(go) : go();
  }

  /** For what leads away from whatever is open, to the page at `next` or out of the account. */
  leaveAll(go: () => unknown, next?: string): unknown {
    const isKept = next && this.kept.keeps(this.router.url, next);
    const page = isKept ? this.current.place?.() : undefined;
    return this.leave(this.panelHoldsEntries() || holdsEntries(document.body, page), go);
  }

  /** The back arrow of the page that fills the window. What the page hands back in `values` is not lost. */
  leavePage(path: string | null | undefined, values: PageValues): unknown {
    const losesEntries = !Object.keys(values).length && holdsEntries(this.current.place?.());
    return this.leave(losesEntries, () =>
      path ? this.navCtrl.navigateBack(path, values) : this.navCtrl.back(values),
    );
  }
}
