import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { linkifyText } from '~/ui-kit/elements/text/linkify-text';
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

  /** Plain text. */
  readonly text = input.required<string | null | undefined>();
  /** Without them, shared links are left out. */
  readonly sharedLinks = input<SharedLinks | null>();
  /** For a text under which no card form stands. */
  readonly keepsPaymentLinks = input(false);

  // Angular's own check would take out the drawings of the icons.
  protected readonly markup = computed(() =>
    this.sanitizer.bypassSecurityTrustHtml(
      enrichLinks(linkifyText(this.text() ?? ''), this.sharedLinks(), {
        keepsPaymentLinks: this.keepsPaymentLinks(),
      }),
    ),
  );
}
