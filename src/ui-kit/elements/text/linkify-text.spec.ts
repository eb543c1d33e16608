import { linkifyText } from './linkify-text';

const web = (href: string, label = href) =>
  `<a href="${href}" target="_blank" rel="noopener noreferrer">${label}</a>`;

it.each([
  ['a <b>bold</b> claim', 'a &lt;b&gt;bold&lt;/b&gt; claim'],
  ['Ask ana@example.com.', 'Ask <a href="mailto:ana@example.com">ana@example.com</a>.'],
  ['See https://example.com/a?b=1&c=2.', `See ${web('https://example.com/a?b=1&amp;c=2')}.`],
  ['(http://localhost:4200/x)', `(${web('http://localhost:4200/x')})`],
  ['first\nexample.com/menu, then', `first\n${web('http://example.com/menu', 'example.com/menu')}, then`],
  ['www.example.io', web('http://www.example.io', 'www.example.io')],
  ['https://door.acme.rentals/7', web('https://door.acme.rentals/7')],
  ['notes.txt and plan.pdf', 'notes.txt and plan.pdf'],
  ['https://example.com/?to=ana@example.com&x=1', web('https://example.com/?to=ana@example.com&amp;x=1')],
  ['"javascript:alert(1)"', '&quot;javascript:alert(1)&quot;'],
])('links the addresses in %j and escapes the rest', (text, html) => {
  expect(linkifyText(text)).toBe(html);
});

it('does not keep the page busy with a long text', () => {
  const text = 'a.'.repeat(100_000);
  const start = performance.now();
  expect(linkifyText(text)).toBe(text);
  expect(performance.now() - start).toBeLessThan(3000);
});
