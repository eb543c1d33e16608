import { Injectable, inject } from '@angular/core';
import { type FeatureFlag, featureFlagKey } from './feature-flag-keys';
import { PosthogService } from './posthog-service';

/** Which variant of an experiment this device sees. Once answered, it stays the same. */
@Injectable({ providedIn: 'root' })
export class FeatureVariants {
  private readonly posthog = inject(PosthogService);

  /** Without asking: "control" unless there has been an answer. */
  known(flag: FeatureFlag): string {
    return localStorage.getItem(`posthog_variant_${featureFlagKey(flag)}`) || 'control';
  }

  /** For testers: from now on, this is the answer. */
  force(flag: FeatureFlag, variant: string): void {
    localStorage.setItem(`posthog_variant_${featureFlagKey(flag)}`, variant);
  }

  /** "control" while there is no answer; takes some seconds at most. */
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
