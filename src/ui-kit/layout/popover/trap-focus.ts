/** Stands in a file of its own for the same reason as the overlay in `connected-overlay.ts`. */
export { CdkTrapFocus } from '@angular/cdk/a11y';
