import { Injectable, inject } from '@angular/core';
import { Capacitor, type PermissionState } from '@capacitor/core';
import { VeskStorage } from '../storage/vesk-storage';

export interface DeviceLocation {
  latitude: number;
  longitude: number;
  /** Why this reading failed. Missing while an earlier failure is kept. */
  error?: string;
}

interface KeptLocation extends DeviceLocation {
  /** Whether the reading failed while the location was not allowed. Once it is allowed, the position is read again. */
  wasNotAllowed?: boolean;
}

const MAX_AGE_MS = 180_000;
const FAIL_SAFE_MS = 15_000;
/** How long a photo waits for the person to answer the browser's question, in ms. */
const QUESTION_MS = 5000;

/** Where the device is. Never fails: without a position, latitude and longitude are 0. */
@Injectable({ providedIn: 'root' })
export class LocationProvider {
  private readonly storage = inject(VeskStorage);
  private reading?: Promise<DeviceLocation>;

  /** Several photos that are uploaded together share a single reading. */
  get(): Promise<DeviceLocation> {
    return (this.reading ??= this.read().finally(() => (this.reading = undefined)));
  }

  private async read(): Promise<DeviceLocation> {
    // Goes on without an answer: it is not a refusal.
    const permission = await withinFailSafe(askPermission()).catch(() => null);
    try {
      if (permission === 'denied') throw new Error('Location permission not granted');
      const known = await this.storage.retrieve<KeptLocation>('location').catch(() => null);
      if (known && !(known.wasNotAllowed && permission === 'granted')) return known;
      return await this.keep(await this.readWith(permission));
    } catch (error) {
      const message = (error as { message?: string }).message || 'Error acquiring user location';
      const nowhere = { latitude: 0, longitude: 0 };
      await this.keep({ ...nowhere, wasNotAllowed: permission !== 'granted' });
      return { ...nowhere, error: message };
    }
  }

  private async readWith(permission: PermissionState | null): Promise<DeviceLocation> {
    if (permission !== 'prompt')
      return permission ? readPosition(true).catch(() => readPosition(false)) : readPosition(false);
    const position = currentPosition(false);
    // Keeps a late position for the next photos. Safari gets here even after a yes.
    position.then((late) => this.keep(late)).catch(() => undefined);
    return withinFailSafe(position, QUESTION_MS);
  }

  private async keep(location: KeptLocation): Promise<DeviceLocation> {
    // If the device cannot store the position, it is read again next time.
    await this.storage.save('location', location, Date.now() + MAX_AGE_MS).catch(() => undefined);
    return location;
  }
}

async function askPermission(): Promise<PermissionState> {
  const { Geolocation } = await import('@capacitor/geolocation');
  // A browser asks the person only when the position is read.
  const { location } = Capacitor.isNativePlatform()
    ? await Geolocation.requestPermissions()
    : await Geolocation.checkPermissions();
  return location;
}

function readPosition(enableHighAccuracy: boolean): Promise<DeviceLocation> {
  return withinFailSafe(currentPosition(enableHighAccuracy));
}

async function currentPosition(enableHighAccuracy: boolean): Promise<DeviceLocation> {
  const { Geolocation } = await import('@capacitor/geolocation');
  const options = { enableHighAccuracy, timeout: 10_000, maximumAge: 50_000 };
  const { coords } = await Geolocation.getCurrentPosition(options);
  return { latitude: coords.latitude, longitude: coords.longitude };
}

/** Limits the wait: some devices never answer, whatever time limit they are given. */
function withinFailSafe<T>(answer: Promise<T>, limit = FAIL_SAFE_MS): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error('fail safe timeout triggered')), limit);
    answer.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
