/** In a file of its own: `@defer` loads whole modules, and the package holds much more than this. */
export { CdkConnectedOverlay } from '@angular/cdk/overlay';
