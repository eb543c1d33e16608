import { TestBed } from '@angular/core/testing';
import { UtilService } from '~/core/util/util-service';
import { MarkdownComponent } from './markdown-component';
import { markdownMarkup } from './markdown-markup';
import { parseMarkdown } from './parse-markdown';

async function show(markdown: string): Promise<HTMLElement> {
  const text = TestBed.createComponent(MarkdownComponent);
  text.componentRef.setInput('markdownContent', markdown);
  await text.whenStable();
  return text.nativeElement as HTMLElement;
}

const link = (href: string, label = href) =>
  `<a target="_blank" rel="noopener noreferrer" href="${href}">${label}</a>`;

const written = (href: string) => `<a href="${href}" target="_blank" rel="noopener noreferrer">&lt;b&gt;</a>`;

it.each([
  ['a **b c** d', '<p>a <strong>b c</strong> d</p>'],
  ['*a*. _b_, __c__ ~~d~~', '<p><strong>a</strong>. <em>b</em>, <u>c</u> <s>d</s></p>'],
  [
    '# Rules #1\n### Pets',
    '<div role="heading" aria-level="3">Rules #1</div><div role="heading" aria-level="5">Pets</div>',
  ],
  ['#1 rule\n-5 degrees', '<p>#1 rule</p><p>-5 degrees</p>'],
  [
    'Bring:\n- soap\n* a **mop**\n\n  \nThanks',
    '<p>Bring:</p><ul><li>soap</li><li>a <strong>mop</strong></li></ul><p>Thanks</p>',
  ],
  ['2 * 3 and snake_case', '<p>2 * 3 and snake_case</p>'],
  // Signs inside a word
  ['Loft_Guest_5G, Sun*shine*22, Sun__shine__22', '<p>Loft_Guest_5G, Sun*shine*22, Sun__shine__22</p>'],
  ['Home!_7k_9 Home!**7k**9 **so** _far_', '<p>Home!_7k_9 Home!**7k**9 <strong>so</strong> <em>far</em></p>'],
  [
    '*12# opens. **Lock** it. 请**锁门**。',
    '<p>*12# opens. <strong>Lock</strong> it. 请<strong>锁门</strong>。</p>',
  ],
  // Links
  ['[Guide](https://example.com/a_b_c)', `<p>${link('https://example.com/a_b_c', 'Guide')}</p>`],
  ['See https://example.com/a_b_c.', `<p>See ${link('https://example.com/a_b_c')}.</p>`],
  [
    '_See_ [this](https://example.com/) **now**',
    `<p><em>See</em> ${link('https://example.com/', 'this')} <strong>now</strong></p>`,
  ],
  [
    'Ask example.com or ann@example.com',
    `<p>Ask ${link('https://example.com/', 'example.com')} or ${link('mailto:ann@example.com', 'ann@example.com')}</p>`,
  ],
  [
    '**Read [this](https://example.com/)**',
    `<p><strong>Read ${link('https://example.com/', 'this')}</strong></p>`,
  ],
  // Markup that could do harm
  ['[Pay](javascript:alert(1))', '<p>Pay)</p>'],
  ['[Pay]( JAVA\tscript:alert`1`)', '<p>Pay</p>'],
  ['[Pay](data:text/html;base64,PHNjcmlwdD4=)', '<p>Pay</p>'],
  [
    '[x](https://example.com/"onclick="alert`1`)',
    `<p>${link('https://example.com/%22onclick=%22alert%601%60', 'x')}</p>`,
  ],
  [
    '<img src=x onerror=alert(1)> **<script>b</script>**',
    '<p>&lt;img src=x onerror=alert(1)&gt; <strong>&lt;script&gt;b&lt;/script&gt;</strong></p>',
  ],
])('%j', async (markdown, html) => {
  expect((await show(markdown)).innerHTML.replace(/<!--.*?-->/g, '')).toBe(html);
});

it.each([
  ['Add them under **Users**.\n\n- _Ann_', 'Add them under <strong>Users</strong>.\n\n• <em>Ann</em>'],
  ['**[<b>](https://example.com/?a&b)**', `<strong>${written('https://example.com/?a&amp;b')}</strong>`],
  ['[Pay](javascript:alert`1`) <img src=x>', 'Pay &lt;img src=x&gt;'],
])('%j as markup', (markdown, html) => {
  expect(markdownMarkup(markdown)).toBe(html);
});

it('opens a link outside the application, once', async () => {
  const openUrl = vi.spyOn(TestBed.inject(UtilService), 'openUrl').mockResolvedValue();
  const text = await show('[Guide](https://example.com/guide)');
  text.querySelector('a')?.click();
  text.querySelector('a')?.click();
  expect(openUrl).toHaveBeenCalledExactlyOnceWith('https://example.com/guide');
});

it('reads a long hostile line in no time', () => {
  const start = performance.now();
  parseMarkdown('*_~~[a](b '.repeat(2000));
  expect(performance.now() - start).toBeLessThan(2000);
});
