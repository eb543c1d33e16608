import { clear, createStore, del, get, keys, set } from 'idb-keyval';

/** The store in which `VeskStorage` keeps its values. */
export interface KeyValueStore {
  /** What the store is made of, in words. */
  engine: string;
  keys(): Promise<string[]>;
  get(key: string): Promise<unknown>;
  set(key: string, value: unknown): Promise<void>;
  delete(key: string): Promise<void>;
  clear(): Promise<void>;
}

const DATABASE = '__mydb';

/** The browser's database, or local storage if there is none, as in private windows of some browsers. */
export async function openKeyValueStore(): Promise<KeyValueStore> {
  try {
    const store = createStore(DATABASE, 'values');
    await get('', store);
    return {
      engine: 'IndexedDB',
      keys: () => keys<string>(store),
      get: (key) => get(key, store),
      set: (key, value) => set(key, value, store),
      delete: (key) => del(key, store),
      clear: () => clear(store),
    };
  } catch {
    return localStore;
  }
}

const PREFIX = `${DATABASE}/`;

const localStore: KeyValueStore = {
  engine: 'local storage',
  async keys() {
    const all = Object.keys(localStorage).filter((key) => key.startsWith(PREFIX));
    return all.map((key) => key.slice(PREFIX.length));
  },
  async get(key) {
    const text = localStorage.getItem(PREFIX + key);
    return text === null ? undefined : JSON.parse(text);
  },
  async set(key, value) {
    localStorage.setItem(PREFIX + key, JSON.stringify(value));
  },
  async delete(key) {
    localStorage.removeItem(PREFIX + key);
  },
  async clear() {
    for (const key of await this.keys()) await this.delete(key);
  },
};
