import { Injectable, inject } from '@angular/core';
import { AuthState } from '../session/auth-state';
import { openKeyValueStore } from './key-value-store';

/** Keys whose value is ignored if it has no expiry. */
const EXPIRING_KEYS = ['me'];
/** Keys in local storage that belong to the device, not to the account. */
const KEPT_LOCAL_KEYS = ['vesk_theme_mode', 'vesk_theme_user_set'];

interface Entry {
  value: unknown;
  expiresAt?: number;
}

/**
 * Keeps values on the device: the person's choices, drafts. For data of the back end, use `query()`.
 *
 *     await storage.save('draft', draft, Date.now() + 600_000);
 *     const draft = await storage.retrieve<Draft>('draft');
 */
@Injectable({ providedIn: 'root' })
export class VeskStorage {
  private readonly authState = inject(AuthState);
  private readonly store = openKeyValueStore();

  /** After `expiresAt`, in epoch ms, the value is gone. */
  async save(key: string, value: unknown, expiresAt?: number): Promise<void> {
    const store = await this.store;
    await store.set(key, { value, expiresAt } satisfies Entry);
  }

  async retrieve<T>(key: string): Promise<T | null> {
    const store = await this.store;
    const entry = (await store.get(key)) as Entry | undefined;
    if (!entry) return null;
    const expiresAt = entry.expiresAt ?? (EXPIRING_KEYS.includes(key) ? 0 : Infinity);
    if (Date.now() <= expiresAt) return (entry.value as T | undefined) ?? null;
    await store.delete(key);
    return null;
  }

  async delete(key: string): Promise<void> {
    const store = await this.store;
    await store.delete(key);
  }

  /** Empties this store and local storage, except for the theme. */
  async clear(): Promise<void> {
    const store = await this.store;
    await store.clear();
    const kept = KEPT_LOCAL_KEYS.map((key) => [key, localStorage.getItem(key)] as const);
    localStorage.clear();
    for (const [key, value] of kept) if (value !== null) localStorage.setItem(key, value);
    this.authState.refresh();
  }
}
