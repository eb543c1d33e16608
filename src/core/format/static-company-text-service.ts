import { Injectable } from '@angular/core';

const TEXTS = {
  home: { company: 'Office', others: 'Home' },
  homekeeper: { company: 'Cleaner', others: 'Homekeeper' },
  homekeepers: { company: 'Cleaners', others: 'Homekeepers' },
  homeAccess: {
    company: 'Access Notes (lockbox, key, etc.)',
    others: 'Home access notes (lockbox, key, etc.)',
  },
};

/** The words that differ between company accounts (offices) and all others. */
@Injectable({ providedIn: 'root' })
export class StaticCompanyTextService {
  isCompany(): boolean {
    return localStorage.getItem('company') === 'true';
  }

  getVariable(key: keyof typeof TEXTS): string {
    return TEXTS[key][this.isCompany() ? 'company' : 'others'];
  }
}
