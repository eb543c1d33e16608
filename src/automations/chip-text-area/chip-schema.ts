import { type Node, Schema } from 'prosemirror-model';
import { safeAddress } from '~/core/util/safe-address';

/** How a chip is written in the stored text. */
export function placeholderOf(chip: Node): string {
  const value = String(chip.attrs['value']);
  return /\{[^}]+\}/.test(value) ? value : `{${value}}`;
}

/** The link's address as written, since it may contain a placeholder. Null if the address could run code. */
export function addressOfLink(link: Element): string | null {
  const href = link.getAttribute('href');
  return href && safeAddress(href) ? href : null;
}

/** What a box can contain. Other markup cannot get in. */
export const chipSchema = new Schema({
  nodes: {
    doc: { content: 'block' },
    lines: { group: 'block', content: 'inline*', toDOM: () => ['div', 0], parseDOM: [{ tag: 'div' }] },
    preformatted: {
      group: 'block',
      content: 'inline*',
      // Not translated: styles, which are part of the stored value.
      toDOM: () => ['pre', { style: 'margin: 0; white-space: pre-wrap; font-family: inherit;' }, 0],
      parseDOM: [{ tag: 'pre', preserveWhitespace: true }],
    },
    text: { group: 'inline' },
    lineBreak: {
      group: 'inline',
      inline: true,
      selectable: false,
      leafText: () => '\n',
      toDOM: () => ['br'],
      parseDOM: [{ tag: 'br' }],
    },
    chip: {
      group: 'inline',
      inline: true,
      atom: true,
      selectable: false,
      attrs: { text: {}, value: {} },
      leafText: placeholderOf,
      toDOM: (chip) => ['span', { 'data-placeholder': '' }, placeholderOf(chip)],
    },
  },
  marks: {
    link: {
      attrs: { href: {} },
      inclusive: false,
      toDOM: (link) => ['a', { href: String(link.attrs['href']) }],
      parseDOM: [
        {
          tag: 'a',
          getAttrs: (link) => {
            const href = addressOfLink(link);
            return href ? { href } : false;
          },
        },
      ],
    },
    bold: { toDOM: () => ['b'], parseDOM: [{ tag: 'b' }, { tag: 'strong' }] },
    italic: { toDOM: () => ['i'], parseDOM: [{ tag: 'i' }, { tag: 'em' }] },
    underline: { toDOM: () => ['u'], parseDOM: [{ tag: 'u' }] },
  },
});
