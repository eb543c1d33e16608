export interface JsonToken {
  /** The CSS class; empty for the blanks between tokens. */
  kind: string;
  pieces: { text: string; isMatch: boolean }[];
}

const TOKEN = /("(?:[^"\\]|\\.)*")(\s*:)?|true|false|null|-?\d+(?:\.\d+)?(?:[eE][+-]?\d+)?|[{}[\],:]|[^]\s*/g;

const KINDS: [first: string, kind: string][] = [
  ['"', 'json-string'],
  ['tf', 'json-boolean'],
  ['n', 'json-null'],
  ['{}[]', 'json-bracket'],
  [':', 'json-colon'],
  [',', 'json-comma'],
  ['-0123456789', 'json-number'],
];

/** Finds the search text in any letter case. Null if the text has only blanks. */
export function searchPattern(search: string): RegExp | null {
  return search.trim() ? new RegExp(`(${search.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')})`, 'i') : null;
}

/** Splits a line of JSON. Finds no match across two tokens. */
export function jsonTokens(line: string, pattern: RegExp | null): JsonToken[] {
  const token = (kind: string, text: string): JsonToken => ({
    kind,
    pieces: (pattern ? text.split(pattern) : [text])
      .map((text, position) => ({ text, isMatch: position % 2 === 1 }))
      .filter(({ text }) => text),
  });
  return [...line.matchAll(TOKEN)].flatMap(([text, , colon]) =>
    colon
      ? [token('json-key', text.slice(0, -1)), token('json-colon', ':')]
      : [token(KINDS.find(([first]) => first.includes(text.charAt(0)))?.[1] ?? '', text)],
  );
}
