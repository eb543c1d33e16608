/** In a file of its own: what `@defer` loads comes whole, and the package holds much more than this. */
export { CdkConnectedOverlay } from '@angular/cdk/overlay';
