import { describe, expect, it } from 'vitest';
import { parseStored, serializeStored, textOfStored } from './stored-text';

const chips = [{ text: 'Name', value: '{{12.name}}' }];
const readBack = (content: string) => serializeStored(parseStored(content, chips));
const withoutStyle = (markup: string) => markup.replace(/ style="[^"]*"/, '');

describe('the stored form of a text with chips', () => {
  it.each([
    '',
    'Dear {{12.name}}, hi',
    '{{12.name}}',
    '{{9.unknown}} stays',
    '{not json}',
    '[Urgent] A &amp; B<br>[now]',
    ' two  blanks<br><br>and lines',
    'See <a href="https://example.com/{{12.name}}">the <b>{{12.name}}</b></a><i>s</i> <u>page</u>',
  ])('reads back unchanged: %s', (content) => {
    expect(readBack(content)).toBe(content);
  });

  it.each([
    ["{{'12.name'}} {{12.name.}}", '{{12.name}} {{12.name}}'],
    ['One<div>Two</div><div><br></div><p>Four</p>', 'One<br>Two<br><br>Four'],
    ['a&nbsp;b <br>', 'a b'],
    ['<br><br> ', ''],
    ['<img src=x onerror=alert(1)><script>alert(1)</script><b onclick="x()">b</b>', '<b>b</b>'],
    ['<a href=" javascript:alert(1)">here</a>', 'here'],
    ['{"to":"{{12.name}} & <co>"}', '<pre>{<br>  "to": "{{12.name}} &amp; &lt;co&gt;"<br>}</pre>'],
  ])('turns %s into %s, which then stays as it is', (content, stored) => {
    expect(withoutStyle(readBack(content))).toBe(stored);
    expect(readBack(readBack(content))).toBe(readBack(content));
  });

  it('makes chips of known placeholders only', () => {
    const block = parseStored('{{12.name}}!{{9.unknown}}', chips).child(0);
    expect(block.children.map((piece) => piece.type.name)).toEqual(['chip', 'text']);
  });

  it('keeps an ampersand in JSON that was typed into an empty box', () => {
    const typed = parseStored('{&quot;a&quot;:&quot;B&amp;B&quot;}');
    expect(textOfStored(serializeStored(typed))).toBe('{"a":"B&B"}');
  });
});
