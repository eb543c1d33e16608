const ARMED_BELOW = 25;
const FIRES_AT = 40;

/** Tells when somebody who was close to the model has drawn far back from it. */
export class ZoomOutDetector {
  private hasZoomedIn = false;

  /** True once for each way out. */
  reports(distance: number): boolean {
    if (distance < ARMED_BELOW) this.hasZoomedIn = true;
    if (distance < FIRES_AT || !this.hasZoomedIn) return false;
    this.hasZoomedIn = false;
    return true;
  }
}
