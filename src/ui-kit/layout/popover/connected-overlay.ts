/** Stands in a file of its own: `@defer` loads a module as a whole, and the package holds much more than this. */
export { CdkConnectedOverlay } from '@angular/cdk/overlay';
