const ARMED_BELOW = 25;
const FIRES_AT = 40;

/** Reports when somebody who was close to the model has zoomed far out. */
export class ZoomOutDetector {
  private hasZoomedIn = false;

  /** True once for each zooming out. */
  reports(distance: number): boolean {
    if (distance < ARMED_BELOW) this.hasZoomedIn = true;
    if (distance < FIRES_AT || !this.hasZoomedIn) return false;
    this.hasZoomedIn = false;
    return true;
  }
}
