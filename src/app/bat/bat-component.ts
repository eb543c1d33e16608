import { Component } from '@angular/core';

/** A bat that flies across the screen once at the end of October. */
@Component({
  selector: 'app-bat',
  template: `
    <svg viewBox="0 0 120 60" width="96" aria-hidden="true">
      <path
        class="wing"
        d="M60 30C48 8 24 4 2 12c10 4 12 12 11 20 8-5 15-3 19 5 4-8 12-8 17 1 2-4 6-6 11-8Z"
      />
      <path
        class="wing"
        d="M60 30C72 8 96 4 118 12c-10 4-12 12-11 20-8-5-15-3-19 5-4-8-12-8-17 1-2-4-6-6-11-8Z"
      />
      <path d="m53 14 4 6h6l4-6 1 11c0 9-4 17-8 19-4-2-8-10-8-19Z" />
    </svg>
  `,
  styleUrl: './bat-component.scss',
})
export class BatComponent {}
