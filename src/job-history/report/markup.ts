import { escapeHtml } from '~/ui-kit/elements/text/escape-html';

/** Markup that the application itself has made, so it is not escaped. */
export class Markup {
  constructor(readonly text: string) {}
}

/** False and missing values show nothing, so a condition can stand before its markup. */
export type Content = Markup | string | false | null | undefined | readonly Content[];

/** Escapes every value that is not `Markup` itself: markup`<p>${name}</p>`. */
export function markup(pieces: TemplateStringsArray, ...values: Content[]): Markup {
  return new Markup(pieces.reduce((text, piece, index) => text + write(values[index - 1]) + piece));
}

function write(content: Content): string {
  if (content instanceof Markup) return content.text;
  if (typeof content === 'string') return escapeHtml(content);
  return content ? content.map(write).join('') : '';
}
