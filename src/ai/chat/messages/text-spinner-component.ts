import { Component, DestroyRef, inject, signal } from '@angular/core';

const FRAME_MS = 80;
/** Each character is a frame. */
const SEQUENCES = [
  '⠋⠙⠹⠸⠼⠴⠦⠧⠇⠏',
  '⣾⣽⣻⢿⡿⣟⣯⣷',
  '⠋⠙⠚⠞⠖⠦⠴⠲⠳⠓',
  '⠄⠆⠇⠋⠙⠸⠰⠠⠰⠸⠙⠋⠇⠆',
  '⠋⠙⠚⠒⠂⠂⠒⠲⠴⠦⠖⠒⠐⠐⠒⠓⠋',
  '⠁⠉⠙⠚⠒⠂⠂⠒⠲⠴⠤⠄⠄⠤⠴⠲⠒⠂⠂⠒⠚⠙⠉⠁',
  '⠈⠉⠋⠓⠒⠐⠐⠒⠖⠦⠤⠠⠠⠤⠦⠖⠒⠐⠐⠒⠓⠋⠉⠈',
  '⠁⠁⠉⠙⠚⠒⠂⠂⠒⠲⠴⠤⠄⠄⠤⠠⠠⠤⠦⠖⠒⠐⠐⠒⠓⠋⠉⠈⠈',
];

/** A spinner of one character, with a random sequence each time. */
@Component({
  selector: 'app-text-spinner',
  template: '{{ frames[step() % frames.length] }}',
  styles: ':host { display: inline-block; width: 1em; }',
  host: { 'aria-hidden': 'true' },
})
export class TextSpinnerComponent {
  protected readonly frames = SEQUENCES[Math.floor(Math.random() * SEQUENCES.length)] ?? '';
  protected readonly step = signal(0);

  constructor() {
    const timer = setInterval(() => this.step.update((step) => step + 1), FRAME_MS);
    inject(DestroyRef).onDestroy(() => clearInterval(timer));
  }
}
