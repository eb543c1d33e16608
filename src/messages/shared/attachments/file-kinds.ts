import { environment } from '~/core/environment/environment';

export const IMAGE_EXTENSIONS = ['.jpg', '.jpeg', '.png', '.gif', '.webp', '.svg', '.bmp', '.heic'];
export const DOCUMENT_EXTENSIONS = [
  '.pdf',
  '.csv',
  '.doc',
  '.docx',
  '.xls',
  '.xlsx',
  '.txt',
  '.zip',
  '.mp4',
  '.mov',
  '.mp3',
];

/** Where the files of messages are uploaded. */
export const FILE_FOLDER = 'message-thread-file/';

/** The address alone tells the kind of a file. An upload is a picture unless it is a known document. */
export function isImageUrl(address: string | null | undefined): boolean {
  if (!address) return false;
  if (address.startsWith('data:image') || liesWithPhotos(address)) return true;
  if (endsWith(address, IMAGE_EXTENSIONS)) return true;
  return !!absoluteUrl(address) && address.includes(FILE_FOLDER) && !endsWith(address, DOCUMENT_EXTENSIONS);
}

export const isPdfUrl = (address: string | null | undefined): boolean => endsWith(address, ['.pdf']);

export const isCsvUrl = (address: string | null | undefined): boolean => endsWith(address, ['.csv']);

/** Whether the file lies in a folder that holds only pictures. */
export const liesWithPhotos = (address: string): boolean =>
  address.includes('message-thread-photo/') || address.includes('/Media/ME');

/** Whether the file came by text message. The messaging provider then lets it be opened, but not fetched. */
export function isProviderHosted(address: string): boolean {
  const host = environment.text_media_host;
  return address.includes('/Media/ME') || (host !== '' && address.includes(host));
}

/** Whether the address is a picture that may be loaded. */
export const canShowPicture = (address: string): boolean =>
  isImageUrl(address) && (address.startsWith('data:image') || !!webUrl(address));

/** Null unless this is a web address. No others may be opened, since strangers send them. */
export function webUrl(address: string): URL | null {
  const url = absoluteUrl(address);
  return url?.protocol === 'http:' || url?.protocol === 'https:' ? url : null;
}

export function absoluteUrl(address: string | null | undefined): URL | null {
  try {
    return new URL(address ?? '');
  } catch {
    return null;
  }
}

function endsWith(address: string | null | undefined, extensions: string[]): boolean {
  const path = absoluteUrl(address)?.pathname.toLowerCase() ?? '';
  return extensions.some((extension) => path.endsWith(extension));
}
