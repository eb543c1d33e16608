import { Injectable } from '@angular/core';

const DATA = 'aboutThisPageData';
const PAGES = [
  ...[
    'schedule',
    'messages',
    'bills',
    'restocking',
    'maintenance',
    'assets',
    'checklists',
    'upsells',
    'pros',
  ],
  ...['messageAutomation', 'upsell'],
];

/** Which pages still introduce themselves over sample data: "schedule:true,messages:false". */
@Injectable({ providedIn: 'root' })
export class AboutThisPageService {
  /** For a new account. */
  introduceAll(): void {
    localStorage.setItem(DATA, PAGES.map((page) => `${page}:true`).join(','));
  }
}
