import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import type { PostHog, Properties } from 'posthog-js';
import { environment } from '../environment/environment';
import { Gate } from './gate';
import { outgoingAddress, outgoingRecord } from './outgoing-address';

const MAX_RETRIES = 5;
const RETRY_DELAY_MS = 2000;
const FLAG_READY_TIMEOUT_MS = 3000;
const IDENTIFICATION_TIMEOUT_MS = 8000;

/**
 * Product analytics and feature flags. `setup` and `identify` load the client. Until then, and in deployments without
 * analytics, nothing is sent. Callers see no failures.
 */
@Injectable({ providedIn: 'root' })
export class PosthogService {
  private readonly isOn = environment.posthog_enabled && environment.posthog_api_key !== '';
  private client: PostHog | null = null;
  private starting?: Promise<boolean>;
  private retries = 0;
  private userId: string | null = null;
  private flags = new Gate(FLAG_READY_TIMEOUT_MS);
  private readonly identification = new Gate(IDENTIFICATION_TIMEOUT_MS);

  isReady(): boolean {
    return this.client !== null;
  }

  /** Resolves with whether analytics run. */
  setup(): Promise<boolean> {
    return this.isOn ? (this.starting ??= this.start()) : Promise.resolve(false);
  }

  /** Resolves when the person's flags are known, or `FLAG_READY_TIMEOUT_MS` after they were requested. */
  async waitForFlags(): Promise<void> {
    if (this.isOn) await this.flags.wait();
  }

  async waitForIdentification(): Promise<void> {
    if (this.isOn) await this.identification.wait();
  }

  /** Called at the start, once it is known who uses the application. */
  completeIdentification(): void {
    this.identification.open();
  }

  async identify(accountId: number, email: string, properties: Properties = {}): Promise<void> {
    await this.setup();
    const person = { email, environment: environment.environment, ...properties };
    this.run('identifying user', (client) => {
      if (this.userId === String(accountId)) {
        client.setPersonProperties(person);
        return;
      }
      client.setPersonPropertiesForFlags({ environment: environment.environment, ...properties }, false);
      client.identify(String(accountId), person);
      this.userId = String(accountId);
    });
  }

  setUserProperties(properties: Properties): void {
    if (this.userId) this.run('setting user properties', (client) => client.setPersonProperties(properties));
  }

  capture(event: string, properties: Properties = {}): void {
    const platform = { platform: Capacitor.getPlatform(), isNative: Capacitor.isNativePlatform() };
    this.run('capturing event', (client) => client.capture(event, { ...platform, ...properties }));
  }

  screen(name: string, properties: Properties = {}): void {
    this.capture('$screen', { $screen_name: name, ...properties });
  }

  reset(): void {
    this.run('resetting', (client) => client.reset());
    this.userId = null;
    this.flags = new Gate(FLAG_READY_TIMEOUT_MS);
  }

  /** The variant of an experiment, for `FeatureVariants`; null when there is none. */
  getFeatureFlag(key: string): string | boolean | null {
    return this.run('getting feature flag', (client) => client.getFeatureFlag(key)) ?? null;
  }

  isFeatureEnabled(key: string): boolean {
    return this.run('checking feature enabled', (client) => client.isFeatureEnabled(key)) ?? false;
  }

  getFeatureFlagPayload(key: string): unknown {
    return this.run('getting feature flag payload', (client) => client.getFeatureFlagPayload(key)) ?? null;
  }

  /** Called once a person is identified. */
  reloadFeatureFlags(): void {
    if (!this.client) return;
    this.flags = new Gate(FLAG_READY_TIMEOUT_MS);
    this.limitFlags();
    this.run('reloading feature flags', (client) => client.reloadFeatureFlags());
  }

  private async start(): Promise<boolean> {
    for (;;) {
      try {
        this.client = await this.load();
        this.limitFlags();
        return true;
      } catch (error) {
        console.error('PostHog: Initialization error:', error);
        this.flags.open();
        if (this.retries === MAX_RETRIES) {
          // Lets the next call of `setup` try once more.
          this.starting = undefined;
          return false;
        }
        this.retries++;
        await new Promise((resolve) => setTimeout(resolve, RETRY_DELAY_MS));
      }
    }
  }

  /** Starts the flags' time limit now, so that a booking waits only for the rest. */
  private limitFlags(): void {
    void this.flags.wait();
  }

  private async load(): Promise<PostHog> {
    const { posthog } = await import('posthog-js');
    posthog.init(environment.posthog_api_key, {
      api_host: Capacitor.isNativePlatform() ? environment.posthog_host : environment.posthog_web_host,
      autocapture: false,
      capture_pageview: false,
      disable_session_recording: !environment.production,
      session_recording: {
        // Bodies of requests hold passwords.
        recordBody: false,
        maskCapturedNetworkRequestFn: (request) => ({ ...request, name: outgoingAddress(request.name) }),
      },
      before_send: outgoingRecord,
      // If true, these options would keep a visit's first address and send it without `before_send`.
      save_campaign_params: false,
      save_referrer: false,
    });
    posthog.onFeatureFlags(() => this.flags.open());
    return posthog;
  }

  private run<T>(action: string, work: (client: PostHog) => T): T | undefined {
    try {
      return this.client ? work(this.client) : undefined;
    } catch (error) {
      console.error(`PostHog: Error ${action}:`, error);
      return undefined;
    }
  }
}
