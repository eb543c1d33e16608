import { translate } from '~/core/translation/translation-service';
import { absoluteUrl, liesWithPhotos } from './file-kinds';

const UUID = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i;
const DIGITS = /^\d+$/;
/** The messaging provider's name for a picture. */
const MEDIA_ID = /^ME[\da-f]{32}$/i;
const PLAIN_FOLDERS = ['message-thread-file', 'attachments', 'files', 'uploads'];

const EXTENSIONS = new Map([
  ['image/jpeg', '.jpg'],
  ['image/svg+xml', '.svg'],
  ['application/pdf', '.pdf'],
  ['text/csv', '.csv'],
  ['text/plain', '.txt'],
]);

/** The name of an attachment on the screen. Names that a machine has made say nothing, and are replaced. */
export function filenameFromUrl(address: string | null | undefined): string {
  const segments = absoluteUrl(address)?.pathname.split('/').filter(Boolean) ?? [];
  const name = decoded(segments.at(-1) ?? '');
  if (!name) return translate('File');
  if (DIGITS.test(name) || MEDIA_ID.test(name)) return translate('Photo');
  const [stem, extension] = split(name);
  if (!UUID.test(stem)) return name;

  const folder = decoded(segments.at(-2) ?? '');
  if (folder === null) return translate('File');
  if (isTelling(folder)) return folder;
  const type = extension.slice(1).toUpperCase();
  return type ? translate('{type} File', { type }) : translate('File');
}

/** The name under which a file is uploaded: "My Photo (1).JPG" becomes "My-Photo-1.jpg". */
export function normalizeFilename(name: string): string {
  const [stem, extension] = split(name);
  const plain = stem
    .replace(/\s+/g, '-')
    .replace(/[^\w.-]/g, '')
    .replace(/-+/g, '-')
    .replace(/^-|-$/g, '');
  return (plain || String(Date.now())) + extension.toLowerCase();
}

/** The name under which a file of this media type is saved. */
export function downloadName(address: string, type: string): string {
  return withExtension(
    lastSegment(address) || 'download',
    extensionOf(type) || (liesWithPhotos(address) ? '.jpg' : ''),
  );
}

/** Like `downloadName`, but for a file shown as a picture. */
export function pictureName(address: string, type: string): string {
  return withExtension(
    lastSegment(address) || 'image',
    type.startsWith('image/') ? extensionOf(type) : '.jpg',
  );
}

const withExtension = (name: string, extension: string) => (name.includes('.') ? name : name + extension);

function extensionOf(mediaType: string): string {
  const type = mediaType.replace(/;.*/, '').trim();
  return EXTENSIONS.get(type) ?? (type.startsWith('image/') ? type.replace('image/', '.') : '');
}

function lastSegment(address: string): string {
  const segment = absoluteUrl(address)?.pathname.split('/').at(-1) ?? '';
  return decoded(segment) ?? segment;
}

function isTelling(folder: string): boolean {
  const isMade = UUID.test(split(folder)[0]) || DIGITS.test(folder);
  return folder !== '' && !isMade && !PLAIN_FOLDERS.includes(folder.toLowerCase());
}

/** The extension includes its dot. ".env" has no extension. */
function split(name: string): [stem: string, extension: string] {
  const dot = name.lastIndexOf('.');
  return dot > 0 ? [name.slice(0, dot), name.slice(dot)] : [name, ''];
}

function decoded(segment: string): string | null {
  try {
    return decodeURIComponent(segment);
  } catch {
    return null;
  }
}
