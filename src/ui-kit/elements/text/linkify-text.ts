import { escapeHtml } from './escape-html';
import { TOP_LEVEL_WORDS } from './top-level-words';

const HOST = String.raw`[a-z\d@:%._+~#=-]{1,256}`;
// Takes the whole ending: "door.acme.rentals" cut short would be another host.
const TOP_LEVEL = String.raw`\.[a-z\d()]{1,63}\b`;
// Ends in a character that can belong to an address, so that the full stop of a sentence stays outside.
const PATH = String.raw`(?:[a-z\d()@:%_+.~#?&/=-]*[a-z\d@%_+~#/=-])?`;

// Before the "@" stand 64 characters at most. Without that limit, a long text of letters and full stops freezes the page.
const EMAIL = /\b[a-z\d._%+-]{1,64}@[a-z\d.-]+\.[a-z]{2,}\b/gi;
const WITH_SCHEME = new RegExp(
  String.raw`(?:https?|ftp)://(?:www\.)?(?:localhost|\d{1,3}(?:\.\d{1,3}){3}|${HOST}${TOP_LEVEL})(?::\d{1,5})?${PATH}`,
  'gi',
);
const BARE = new RegExp(
  String.raw`(?<!\S)(?:www\.${HOST}${TOP_LEVEL}|${HOST}\.(?:${TOP_LEVEL_WORDS.join('|')})\b)${PATH}`,
  'gi',
);

export interface Link {
  start: number;
  end: number;
  label: string;
  scheme: string;
}

/** Turns plain text into markup: e-mail and web addresses become links, everything else is escaped. */
export function linkifyText(text: string, options: { target?: string; rel?: string } = {}): string {
  if (typeof text !== 'string' || !text) return text;
  const target = escapeHtml(options.target || '_blank');
  const rel = escapeHtml(options.rel || 'noopener noreferrer');

  let html = '';
  let position = 0;
  for (const { start, end, label, scheme } of findLinks(text)) {
    // An e-mail address inside a web address is a part of it.
    if (start < position) continue;
    const attributes = scheme === 'mailto:' ? '' : ` target="${target}" rel="${rel}"`;
    html += escapeHtml(text.slice(position, start));
    html += `<a href="${escapeHtml(scheme + label)}"${attributes}>${escapeHtml(label)}</a>`;
    position = end;
  }
  return html + escapeHtml(text.slice(position));
}

/** The e-mail and web addresses in a text, in their order. */
export function findLinks(text: string): Link[] {
  const links: Link[] = [];
  const collect = (pattern: RegExp, scheme: string) => {
    const found = Array.from(text.matchAll(pattern), ({ 0: label, index }) => {
      return { start: index, end: index + label.length, label, scheme };
    });
    links.push(...found.filter((link) => !links.some((known) => isCutBy(link, known))));
  };
  collect(EMAIL, 'mailto:');
  collect(WITH_SCHEME, '');
  collect(BARE, 'http://');
  return links.sort((a, b) => a.start - b.start);
}

/** Whether the link starts or ends inside the other one. */
function isCutBy(link: Link, other: Link): boolean {
  const startsInside = link.start >= other.start && link.start < other.end;
  const endsInside = link.end > other.start && link.end <= other.end;
  return startsInside || endsInside;
}
