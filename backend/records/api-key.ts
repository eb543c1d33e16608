import { kind } from '../store.ts';

/** Lets a program act for the account. Unlike other tokens it is kept as it is: its page shows it again. */
export interface ApiKey {
  account_id: number;
  token: string;
  /** Who made it. It ends with them. */
  user_id: number;
}

export const apiKeys = kind<ApiKey>('api-key', (key) => key.token);

/** One request that bore an API key, without the key and without credentials. */
export interface ApiRequestLog {
  created_at: string;
  request: { method: string; path: string; headers: Record<string, string>; body: unknown };
  response: { status_code: number; body: unknown };
}

export const apiRequestLogs = kind<ApiRequestLog>('api-request-log');
