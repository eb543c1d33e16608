import { DOMSerializer, type Mark, type Node as Content } from 'prosemirror-model';
import { addressOfLink, chipSchema } from './chip-schema';
import { chipsIn, type PlaceholderChip } from './placeholder-chip';

const { nodes, marks } = chipSchema;

const MARKS = new Map(
  Object.entries({
    b: marks.bold.create(),
    strong: marks.bold.create(),
    i: marks.italic.create(),
    em: marks.italic.create(),
    u: marks.underline.create(),
  }),
);
const LINE_ELEMENT = /^(div|p|pre|li|tr|blockquote|h[1-6])$/;
const STRING_OR_NUMBER = /"(?:[^"\\]|\\.)*"|-?\d[\d.e+-]*/gi;
const UNSEEN_ELEMENT = /^(script|style|title|template|iframe|object|svg)$/;

/** A stored value as the content of a box. */
export function parseStored(content: string, chips: readonly PlaceholderChip[] = []): Content {
  const json = isJsonContent(content) ? indentedJson(content) : null;
  if (json) return nodes.doc.create(null, nodes.preformatted.create(null, inlineOfText(json, chips)));
  const body = inertBody(content);
  const block = body.firstChild?.nodeName === 'PRE' ? nodes.preformatted : nodes.lines;
  return nodes.doc.create(null, block.create(null, inlineOfElement(body, chips)));
}

/** The content of a box as it is stored: markup with each chip's placeholder in its place. */
export function serializeStored(doc: Content): string {
  if (!plainText(doc).trim()) return '';
  const block = doc.child(0);
  const markup = markupOf(block)
    .replace(/&nbsp;/g, ' ')
    .replace(/<br>$/, '')
    .trimEnd();
  // Markup that is also valid JSON would be read back as plain text, and show "&amp;" instead of "&".
  const wouldBeMisread = /[&<]/.test(markup) && isJsonContent(markup) && indentedJson(markup) !== null;
  if (block.type !== nodes.preformatted && !wouldBeMisread) return markup;
  const pre = DOMSerializer.fromSchema(chipSchema).serializeNode(nodes.preformatted.create()) as Element;
  return pre.outerHTML.replace('></pre>', () => `>${markup}</pre>`);
}

/** A default or recommended text as a box would store it. */
export function asStored(content: string): string {
  return serializeStored(parseStored(content));
}

/** The text of a stored value, without its markup. */
export function textOfStored(content: string): string {
  return plainText(parseStored(content));
}

/**
 * The JSON with each level indented by `blanks`, or null if the text is not JSON. Numbers stay as they are written:
 * parsing would round a long id.
 */
export function indentedJson(text: string, blanks = 2): string | null {
  const numbers: string[] = [];
  const withNumbers = (json: string, change: (number: string) => string) =>
    json.replace(STRING_OR_NUMBER, (literal) => (literal.startsWith('"') ? literal : change(literal)));
  try {
    JSON.parse(text);
    const counted: unknown = JSON.parse(withNumbers(text, (number) => String(numbers.push(number) - 1)));
    return withNumbers(JSON.stringify(counted, null, blanks), (count) => numbers[Number(count)] ?? count);
  } catch {
    return null;
  }
}

export function inlineOfText(text: string, chips: readonly PlaceholderChip[], worn: readonly Mark[] = []) {
  return text.split(/\r\n?|\n/).flatMap((line, number) => {
    const pieces = number ? [nodes.lineBreak.create(null, null, worn)] : [];
    let position = 0;
    for (const { chip, from, to } of chipsIn(line, chips)) {
      if (from > position) pieces.push(chipSchema.text(line.slice(position, from), worn));
      pieces.push(nodes.chip.create(chip, null, worn));
      position = to;
    }
    if (position < line.length) pieces.push(chipSchema.text(line.slice(position), worn));
    return pieces;
  });
}

/** The content of clipboard markup, where line feeds are not line breaks. */
export function inlineOfMarkup(markup: string, chips: readonly PlaceholderChip[]): Content[] {
  return inlineOfElement(inertBody(markup.replace(/>\s*\n\s*</g, '><').replace(/\s*\n\s*/g, ' ')), chips);
}

function isJsonContent(content: string): boolean {
  return /^(\{.*\}|\[.*\])$/s.test(content.trim());
}

/** Parses markup, but loads and runs nothing. The opening tag keeps blanks at the start of the text. */
function inertBody(markup: string): HTMLElement {
  return new DOMParser().parseFromString(`<body>${markup}`, 'text/html').body;
}

function inlineOfElement(root: Element, chips: readonly PlaceholderChip[]): Content[] {
  const pieces: Content[] = [];
  let owesBreak = false;
  const endLine = () => (owesBreak = pieces.length > 0 && pieces.at(-1)?.type !== nodes.lineBreak);
  const add = (more: Content[]) => {
    if (owesBreak) pieces.push(nodes.lineBreak.create());
    owesBreak = false;
    pieces.push(...more);
  };
  const read = (node: Node, worn: readonly Mark[]) => {
    if (node instanceof Text) {
      if (!owesBreak || node.data.trim()) add(inlineOfText(node.data, chips, worn));
      return;
    }
    if (!(node instanceof Element) || UNSEEN_ELEMENT.test(node.localName)) return;
    if (node.localName === 'br') return add([nodes.lineBreak.create(null, null, worn)]);
    const href = node.localName === 'a' && addressOfLink(node);
    const mark = href ? marks.link.create({ href }) : MARKS.get(node.localName);
    const isLine = LINE_ELEMENT.test(node.localName);
    if (isLine) endLine();
    node.childNodes.forEach((child) => read(child, mark ? mark.addToSet(worn) : worn));
    if (isLine) endLine();
  };
  read(root, []);
  return pieces;
}

function markupOf(block: Content): string {
  const holder = document.createElement('div');
  DOMSerializer.fromSchema(chipSchema).serializeFragment(block.content, {}, holder);
  holder.querySelectorAll('[data-placeholder]').forEach((chip) => chip.replaceWith(chip.textContent));
  return holder.innerHTML;
}

function plainText(doc: Content): string {
  return doc.textBetween(0, doc.content.size).replace(/\u00a0/g, ' ');
}
