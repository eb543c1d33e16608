import { Component, DestroyRef, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';

const STATUS_TEXTS = [
  'Texting pros',
  'Reaching out to local pros',
  'Searching your supported channels',
  'Comparing pro ratings',
  'Checking our network',
  'Checking schedules',
  'Calling a pro',
  'Reviewing pro qualifications',
  'Reviewing potential quotes',
  'Sending your request details',
  'Verifying availability',
  'Confirming service areas',
  'Analyzing project details',
  'Negotiating best rates',
  'Matching with specialists',
  'Screening pro profiles',
  'Coordinating with top-rated pros',
  'Following up with interested pros',
];

const CYCLE_MS = 3000;
const FADE_MS = 300;

/**
 * Says what the search among new pros is doing, one text after the other. It stands still if the device asks for less
 * motion.
 */
@Component({
  selector: 'app-search-status',
  imports: [TranslatePipe],
  template:
    '<i class="small-helper-inline" [style.opacity]="isVisible() ? 1 : 0">{{ text() | translate }}</i>',
  styles: 'i { display: block; transition: opacity 0.3s; }',
})
export class SearchStatusComponent {
  private readonly turns = signal(0);

  protected readonly isVisible = signal(true);
  protected readonly text = computed(() => STATUS_TEXTS[this.turns() % STATUS_TEXTS.length]);

  constructor() {
    const lessMotion = matchMedia('(prefers-reduced-motion: reduce)');
    const cycle = setInterval(() => !lessMotion.matches && this.turn(), CYCLE_MS);
    inject(DestroyRef).onDestroy(() => clearInterval(cycle));
  }

  private turn(): void {
    this.isVisible.set(false);
    setTimeout(() => {
      this.turns.update((turns) => turns + 1);
      this.isVisible.set(true);
    }, FADE_MS);
  }
}
