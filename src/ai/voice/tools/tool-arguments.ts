/** What the model gave: any argument may be missing, or of another type than declared. */
export type ToolArguments = Readonly<Record<string, unknown>>;

/** Empty if the value is neither text nor number. */
export function textOf(value: unknown): string {
  return typeof value === 'string' || typeof value === 'number' ? String(value).trim() : '';
}
