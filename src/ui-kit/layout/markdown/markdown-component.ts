import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { safeAddress } from '~/core/util/safe-address';
import { UtilService } from '~/core/util/util-service';
import { guardPress } from '../../press-guard';
import { type MarkdownElement, parseMarkdown } from './parse-markdown';

/**
 * A text with light markup: headers, lists, bold, italic, underlined and struck words, links. Such texts come from
 * people and from AI: HTML in them is shown as text, and only harmless addresses become links.
 */
@Component({
  selector: 'vesk-markdown',
  imports: [NgTemplateOutlet],
  templateUrl: './markdown-component.html',
  styleUrl: './markdown-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'body-text body-inline' },
})
export class MarkdownComponent {
  private readonly util = inject(UtilService);
  private readonly open = guardPress((url: string) => void this.util.openUrl(url));

  readonly markdownContent = input<string | null>('');

  /** List items that follow each other make one list. */
  protected readonly blocks = computed(() => {
    const blocks: MarkdownElement[][] = [];
    for (const line of parseMarkdown(this.markdownContent())) {
      const previous = blocks.at(-1);
      if (line.type === 'list' && previous?.[0]?.type === 'list') previous.push(line);
      else blocks.push([line]);
    }
    return blocks;
  });

  protected readonly safeAddress = safeAddress;

  protected openLink(url: string, event: Event): void {
    // Keeps the press from a card around the text.
    event.stopPropagation();
    event.preventDefault();
    this.open(url);
  }
}
