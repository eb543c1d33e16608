/** "due_date" becomes "Due Date". */
export function formatKey(key: string): string {
  return key.replaceAll('_', ' ').replace(/(?<=^| )\p{Ll}/gu, (letter) => letter.toUpperCase());
}
