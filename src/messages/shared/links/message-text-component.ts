import { booleanAttribute, Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { linkifyText } from '~/ui-kit/elements/text/linkify-text';
import { markdownMarkup } from '~/ui-kit/layout/markdown/markdown-markup';
import { enrichLinks } from '../../links/enrich-links';
import type { SharedLinks } from './shared-link';

/**
 * What somebody wrote, with its line breaks and links, in the type and colour of its place:
 * `<app-message-text [text]="message.content.text" />`.
 */
@Component({
  selector: 'app-message-text',
  template: '',
  styleUrl: './message-text-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: { '[innerHTML]': 'markup()' },
})
export class MessageTextComponent {
  private readonly sanitizer = inject(DomSanitizer);

  readonly text = input.required<string | null | undefined>();
  /** If set, the text is Markdown, as staff and AI write it. Otherwise all signs stay as they are. */
  readonly markdown = input(false, { transform: booleanAttribute });
  /** Without this input, shared links are left out. */
  readonly sharedLinks = input<SharedLinks | null>();
  /** Keeps links that ask for a card, for a text without a card form below it. */
  readonly keepsPaymentLinks = input(false);

  // Skips Angular's check, which would remove the drawings of the icons.
  protected readonly markup = computed(() => {
    const text = this.text() ?? '';
    const markup = this.markdown() ? markdownMarkup(text) : linkifyText(text);
    const keepsPaymentLinks = this.keepsPaymentLinks();
    return this.sanitizer.bypassSecurityTrustHtml(
      enrichLinks(markup, this.sharedLinks(), { keepsPaymentLinks }),
    );
  });
}
