/** In a file of its own, for the same reason as `connected-overlay.ts`. */
export { CdkTrapFocus } from '@angular/cdk/a11y';
