import { Injectable, inject } from '@angular/core';
import { type FeatureFlag, featureFlagKey } from './feature-flag-keys';
import { PosthogService } from './posthog-service';

/** Tells which variant of an experiment this device sees. The first answer stays. */
@Injectable({ providedIn: 'root' })
export class FeatureVariants {
  private readonly posthog = inject(PosthogService);

  /** The stored variant, or "control", without asking the service. */
  known(flag: FeatureFlag): string {
    return localStorage.getItem(`posthog_variant_${featureFlagKey(flag)}`) || 'control';
  }

  /** Lets testers choose the variant of this device. */
  force(flag: FeatureFlag, variant: string): void {
    localStorage.setItem(`posthog_variant_${featureFlagKey(flag)}`, variant);
  }

  /** The stored variant, or else the service's answer; "control" if none comes within some seconds. */
  async resolve(flag: FeatureFlag): Promise<string> {
    const key = featureFlagKey(flag);
    const known = localStorage.getItem(`posthog_variant_${key}`);
    if (known) return known;
    await this.posthog.waitForIdentification();
    await this.posthog.waitForFlags();
    const answer = this.posthog.getFeatureFlag(key);
    if (!answer) return 'control';
    localStorage.setItem(`posthog_variant_${key}`, String(answer));
    return String(answer);
  }
}
