import { inject, Injectable, InjectionToken } from '@angular/core';
import { CustomNavController } from './custom-nav-controller';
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
export function holdsEntries(place: Element | undefined): boolean {
  if (!place || place.querySelector('button[aria-busy="true"]')) return false;
  return [...place.querySelectorAll('form')].some((form) => forms.get(form)?.());
}

/** The frame's way out of pages and modals, for a person who leaves them. What is done leaves by itself. */
@Injectable({ providedIn: 'root' })
export class Leaving {
  private readonly current = inject(PageInWindow);
  private readonly navCtrl = inject(CustomNavController);
  private readonly ask = inject(DISCARD_QUESTION, { optional: true });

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

  /** The back arrow of the page that fills the window. What the page hands back in `values` is not lost. */
  leavePage(path: string | null | undefined, values: PageValues): unknown {
    const losesEntries = !Object.keys(values).length && holdsEntries(this.current.place?.());
    return this.leave(losesEntries, () =>
      path ? this.navCtrl.navigateBack(path, values) : this.navCtrl.back(values),
    );
  }
}
