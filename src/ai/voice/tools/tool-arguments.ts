/** As the model gave them: any may be missing, or of another type than was declared. */
export type ToolArguments = Readonly<Record<string, unknown>>;

/** Empty for what is neither text nor number. */
export function textOf(value: unknown): string {
  return typeof value === 'string' || typeof value === 'number' ? String(value).trim() : '';
}
