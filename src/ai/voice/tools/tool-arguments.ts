/** The arguments as the model gave them: any may be missing, or of another type than was declared. */
export type ToolArguments = Readonly<Record<string, unknown>>;

/** The value as text, or an empty text if it is neither text nor number. */
export function textOf(value: unknown): string {
  return typeof value === 'string' || typeof value === 'number' ? String(value).trim() : '';
}
