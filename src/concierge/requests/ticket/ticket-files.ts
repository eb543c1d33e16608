import { environment } from '~/core/environment/environment';
import { webUrl } from '~/messages/shared/attachments/file-kinds';
import type { ConciergeItem } from '~/models/concierge-item';
import { ticketOf } from '../../shared/tickets';

export const fileNameOf = (file: string): string => file.slice(file.lastIndexOf('/') + 1);

/** The web address of an attachment, which may be a key in the upload bucket. */
export function attachmentAddress(file: string): string {
  if (webUrl(file)) return file;
  // Drops "." and "..": browsers resolve them even if they are encoded.
  const segments = file.split('/').filter((segment) => !/^\.{1,2}$/.test(segment));
  return environment.aws_s3_bucket_url + segments.map(encodeURIComponent).join('/');
}

/** The attachments of all comments. For the first attachment, the item itself has a better address. */
export function conversationFiles(item: ConciergeItem): string[] {
  const files = (ticketOf(item)?.comments ?? []).flatMap(({ attachments }) => attachments ?? []);
  const first = item.attachments?.[0];
  return files.length && first ? files.with(0, first.file_url) : files;
}
