import { Injectable } from '@angular/core';
import type { PageValues } from './page-params';

/** Keeps values for a page, by its name, on this device until sign-out. */
@Injectable({ providedIn: 'root' })
export class CustomNavParamsService {
  setParams(page: string, values?: PageValues): void {
    if (values) localStorage.setItem(this.storageKey(page), JSON.stringify(values));
  }

  readParams(page: string): PageValues {
    return JSON.parse(localStorage.getItem(this.storageKey(page)) ?? '{}') as PageValues;
  }

  removeParams(page: string): void {
    localStorage.removeItem(this.storageKey(page));
  }

  storageKey(page: string): string {
    return `navparams_${page}`;
  }
}
