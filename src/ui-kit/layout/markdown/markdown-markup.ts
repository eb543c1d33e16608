import { safeAddress } from '~/core/util/safe-address';
import { escapeHtml } from '../../elements/text/escape-html';
import { type MarkdownElement, parseMarkdown } from './parse-markdown';

const TAGS: Partial<Record<MarkdownElement['type'], string>> = {
  header: 'strong',
  bold: 'strong',
  italic: 'em',
  underline: 'u',
  strikethrough: 's',
};

/**
 * What `vesk-markdown` shows, as markup. Links have the markup of `linkifyText`, so that callers can treat both alike.
 * Line breaks stay, and everything else is escaped.
 */
export function markdownMarkup(text: string): string {
  return text
    .split('\n')
    .map((line) => parseMarkdown(line).map(markupOf).join(''))
    .join('\n');
}

function markupOf({ type, content, formattedContent, url }: MarkdownElement): string {
  const inner = formattedContent?.map(markupOf).join('') ?? escapeHtml(content);
  const tag = TAGS[type];
  if (tag) return `<${tag}>${inner}</${tag}>`;
  if (type === 'list') return `• ${inner}`;
  const address = type === 'link' && safeAddress(url ?? '');
  return address
    ? `<a href="${escapeHtml(address)}" target="_blank" rel="noopener noreferrer">${inner}</a>`
    : inner;
}
