export interface ApiKey {
  id: number;
  token: string;
}

/** A call that was made with an API key. Bodies are JSON values or JSON texts, and may be empty. */
export interface ApiRequestLog {
  id: number;
  created_at: string;
  request: { method: string; path: string; headers: { Host?: string }; body: unknown };
  response: { status_code: number; body: unknown };
}
