/** In a file of its own, like the overlay. */
export { CdkTrapFocus } from '@angular/cdk/a11y';
