import { kind } from '../store.ts';

/** Lets a program act for the account. Unlike other tokens, a key is stored as plain text: its page shows it. */
export interface ApiKey {
  account_id: number;
  token: string;
  /** The user who made the key. If the user is deleted, so is the key. */
  user_id: number;
}

export const apiKeys = kind<ApiKey>('api-key', (key) => key.token);

/** A request that used an API key, without the key and other secrets. */
export interface ApiRequestLog {
  created_at: string;
  request: { method: string; path: string; headers: Record<string, string>; body: unknown };
  response: { status_code: number; body: unknown };
}

export const apiRequestLogs = kind<ApiRequestLog>('api-request-log');
