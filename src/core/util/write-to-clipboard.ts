import { copyFromField } from './copy-from-field';

/** False where the browser has no means to copy; rejects where it refuses. With toasts: `copyToClipBoard`. */
export async function writeToClipboard(text: string): Promise<boolean> {
  // Pages that are not served securely have no clipboard.
  if (!navigator.clipboard) return copyFromField(text);
  await navigator.clipboard.writeText(text);
  return true;
}
