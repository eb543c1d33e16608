import { copyFromField } from './copy-from-field';

/**
 * Resolves with false if the browser has no means to copy, and rejects if it refuses. For toasts, use
 * `copyToClipBoard`. If the text is still being loaded, pass its promise: Safari copies only what was begun with the
 * press itself.
 */
export async function writeToClipboard(text: string | Promise<string>): Promise<boolean> {
  // Pages that are not served securely have no clipboard.
  if (!navigator.clipboard) return copyFromField(await text);
  if (typeof text === 'string' || typeof ClipboardItem === 'undefined') {
    await navigator.clipboard.writeText(await text);
  } else {
    const type = 'text/plain';
    const content = text.then((arrived) => new Blob([arrived], { type }));
    await navigator.clipboard.write([new ClipboardItem({ [type]: content })]);
  }
  return true;
}
