import { findLinks } from '../../elements/text/linkify-text';

/** A line of a text, or a piece of a line. */
export interface MarkdownElement {
  /** A piece of type "paragraph" is plain text. */
  type: 'header' | 'list' | 'paragraph' | 'bold' | 'italic' | 'underline' | 'strikethrough' | 'link';
  content: string;
  /** The number of "#" before a header. */
  level?: number;
  /** The pieces of a line, or of a marked text that holds more marks or links. */
  formattedContent?: MarkdownElement[];
  /** Where a link leads, as it was written. */
  url?: string;
}

interface Match {
  start: number;
  end: number;
  piece: MarkdownElement;
}

/**
 * A sign right after a letter or digit begins no mark, and a sign right before one ends none: the word may be a password
 * or the name of a network. Letters of scripts without capitals don't count: Chinese puts no blanks around marked words.
 */
const MARKS = [
  {
    pattern: /(?<![\p{Lu}\p{Ll}\d*])(?:\*\*((?:\*?[^*])*\*?)\*\*|\*([^*]*)\*)(?![\p{Lu}\p{Ll}\d*])/gu,
    double: 'bold',
    single: 'bold',
  },
  {
    pattern: /(?<![\p{Lu}\p{Ll}\d_])(?:__((?:_?[^_])*_?)__|_([^_]*)_)(?![\p{Lu}\p{Ll}\d_])/gu,
    double: 'underline',
    single: 'italic',
  },
  { pattern: /~~(.*?)~~/g, double: 'strikethrough', single: 'strikethrough' },
] as const;

/** Reads a text in a small subset of Markdown, line by line. */
export function parseMarkdown(text: string | null | undefined): MarkdownElement[] {
  return (text ?? '')
    .split('\n')
    .map((line) => line.trim())
    .filter((line) => line)
    .map(parseLine);
}

/** A Markdown text without its marks, in one line: for previews. */
export function textOfMarkdown(text: string | null | undefined): string {
  const textOf = ({ content, formattedContent }: MarkdownElement): string =>
    formattedContent?.map(textOf).join('') ?? content;
  return parseMarkdown(text).map(textOf).join(' ');
}

function parseLine(line: string): MarkdownElement {
  const [, marks, title] = /^(#+)\s+(.*)$/.exec(line) ?? [];
  if (marks && title !== undefined) return { type: 'header', content: title, level: marks.length };
  const item = /^[-*]\s+(.*)$/.exec(line)?.[1];
  const content = item ?? line;
  const type = item === undefined ? 'paragraph' : 'list';
  return { type, content, formattedContent: processFormattedContent(content) };
}

/** The pieces of one line. */
export function processFormattedContent(text: string): MarkdownElement[] {
  const written = findWrittenLinks(text);
  const bare = findBareLinks(text).filter(({ start }) => !matchAround(written, start));
  const addresses = [...written, ...bare];

  const pieces: MarkdownElement[] = [];
  let position = 0;
  const next = () =>
    first([
      ...findMarks(text, position, addresses),
      written.find(({ start }) => start >= position),
      bare.find(({ start }) => start >= position),
    ]);
  for (let match = next(); match; match = next()) {
    const { start, piece } = match;
    pieces.push(...plain(text.slice(position, start)), { ...piece, ...inner(piece) });
    position = match.end;
  }
  return [...pieces, ...plain(text.slice(position))];
}

/** The match that begins first. If several begin together, the first in the list. */
const first = (matches: (Match | undefined)[]): Match | undefined =>
  matches.reduce((one, other) => (!one || (other && other.start < one.start) ? other : one));

/** The next mark of each kind. */
function findMarks(text: string, position: number, addresses: Match[]): (Match | undefined)[] {
  return MARKS.map(({ pattern, double, single }) => {
    pattern.lastIndex = position;
    for (let match = pattern.exec(text); match; match = pattern.exec(text)) {
      const start = match.index;
      // Skips signs inside an address, where they mark nothing.
      const address = matchAround(addresses, start);
      if (address) {
        pattern.lastIndex = address.end;
        continue;
      }
      const [whole, inDouble, inSingle = ''] = match;
      const content = inDouble ?? inSingle;
      const type = inDouble === undefined ? single : double;
      return { start, end: start + whole.length, piece: { type, content } };
    }
    return undefined;
  });
}

function findWrittenLinks(text: string): Match[] {
  return Array.from(
    text.matchAll(/\[([^\]]*)\]\(([^)]*)\)/g),
    ({ 0: whole, 1: content = '', 2: url = '', index }) => ({
      start: index,
      end: index + whole.length,
      piece: { type: 'link', content, url },
    }),
  );
}

function findBareLinks(text: string): Match[] {
  return findLinks(text).map(({ start, end, label, scheme }) => ({
    start,
    end,
    piece: { type: 'link', content: label, url: scheme.replace('http:', 'https:') + label },
  }));
}

/** The match inside which the position lies. */
function matchAround(matches: Match[], position: number): Match | undefined {
  return matches.find(({ start, end }) => position > start && position < end);
}

/** The pieces of a marked text, if it holds more than plain text. */
function inner({ type, content }: MarkdownElement): Pick<MarkdownElement, 'formattedContent'> {
  if (type === 'link') return {};
  const formattedContent = processFormattedContent(content);
  return formattedContent.some(({ type }) => type !== 'paragraph') ? { formattedContent } : {};
}

function plain(content: string): MarkdownElement[] {
  return content ? [{ type: 'paragraph', content }] : [];
}
