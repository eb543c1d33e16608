import { describe, expect, it } from 'vitest';
import { jsonTokens, searchPattern } from './json-tokens';

const pieces = (line: string, search: string) =>
  jsonTokens(line, searchPattern(search)).flatMap((token) => token.pieces);

describe('the tokens of a line of JSON', () => {
  it.each([
    ['  "a\\": 1": -1.5e+3,', ' json-key json-colon  json-number json-comma'],
    ['"true": "null: [",', 'json-key json-colon  json-string json-comma'],
    ['[false, null]', 'json-bracket json-boolean json-comma  json-null json-bracket'],
  ])('%s keeps its text, and its tokens get the right kinds', (line, kinds) => {
    expect(
      jsonTokens(line, null)
        .map(({ kind }) => kind)
        .join(' '),
    ).toBe(kinds);
    expect(
      pieces(line, 'l')
        .map(({ text }) => text)
        .join(''),
    ).toBe(line);
  });

  it.each([
    ['Unit', ['unit', 'UNIT']],
    ['<b>&', ['<b>&']],
    ['(.', ['(.']],
    ['json-', []],
    ['  ', []],
  ])('a search for "%s" marks %j', (search, marked) => {
    const matches = pieces('  "units": "UNIT <b>& (.5)"', search).filter(({ isMatch }) => isMatch);
    expect(matches.map(({ text }) => text)).toEqual(marked);
  });
});
