import type { OnChanges } from '@angular/core';
import {
  booleanAttribute,
  Component,
  computed,
  EventEmitter,
  Input,
  Output,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { translate } from '~/core/translation/translation-service';
import { guardPress } from '../../press-guard';
import type { TextValue } from './parse-text-pipe';
import { parseText } from './parse-text-pipe';

/** The style inputs, each with the class that draws its look, see `src/styles/_text.scss`. */
const LOOKS = {
  body: 'body-inline',
  secondaryBody: 'secondary-body-inline',
  smallBody: 'small-body-inline',
  smallSecondaryBody: 'small-secondary-body-inline',
  mediumBody: 'medium-body-inline',
  largeBody: 'large-body-inline',
  heroBody: 'hero-body-inline',
  megaHero: 'mega-hero-inline',
  helper: 'helper-inline',
  smallHelper: 'small-helper-inline',
  header: 'header-inline',
  title: 'title-inline',
  largeTitle: 'large-title-inline',
  h3: 'h3-inline',
  headerTitle: 'header-title-inline',
  headerButton: 'header-button-inline',
  navTitle: 'nav-title-inline',
  fieldLabel: 'field-label-inline',
  fieldHelperText: 'field-helper-text-inline',
  actionBody: 'action-body-inline',
  clickableBody: 'clickable-body-inline',
  clickableHeader: 'clickable-header-inline',
} as const;

type TextStyle = keyof typeof LOOKS;

const STYLES = Object.keys(LOOKS) as TextStyle[];

const CLICKABLE_LOOKS: Partial<Record<TextStyle, string>> = {
  clickableHeader: 'clickable-header-inline',
  smallHelper: 'clickable-small-helper-inline',
};

interface Shown {
  kind: 'nothing' | 'text' | 'markup' | 'heading' | 'button';
  look: string;
  html: string;
}

const NOTHING: Shown = { kind: 'nothing', look: '', html: '' };

/** Shows a text in one of the styles: `<vesk-text header="Next job" />`. With `(action)` the text is a button. */
@Component({
  selector: 'vesk-text',
  template: `
    @switch (shown().kind) {
      @case ('text') {
        <span [class]="shown().look">{{ shown().html }}</span>
      }
      @case ('markup') {
        <span [class]="shown().look" [innerHTML]="shown().html"></span>
      }
      @case ('heading') {
        <h3 [class]="shown().look" [innerHTML]="shown().html"></h3>
      }
      @case ('button') {
        <button
          type="button"
          [class]="shown().look"
          [innerHTML]="shown().html"
          (click)="executeAction($event)"
        ></button>
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
  // Removes the attribute of the style `title`, which would also be the browser's tooltip.
  host: { '[attr.title]': 'null' },
})
export class TextComponent implements OnChanges, Record<TextStyle, TextValue> {
  // Plain inputs: a page holds hundreds of texts, and 22 signals for each of them would be most of its memory.
  @Input() body: TextValue;
  @Input() secondaryBody: TextValue;
  @Input() smallBody: TextValue;
  @Input() smallSecondaryBody: TextValue;
  @Input() mediumBody: TextValue;
  @Input() largeBody: TextValue;
  @Input() heroBody: TextValue;
  @Input() megaHero: TextValue;
  @Input() helper: TextValue;
  @Input() smallHelper: TextValue;
  @Input() header: TextValue;
  @Input() title: TextValue;
  @Input() largeTitle: TextValue;
  @Input() h3: TextValue;
  @Input() headerTitle: TextValue;
  @Input() headerButton: TextValue;
  @Input() navTitle: TextValue;
  @Input() fieldLabel: TextValue;
  @Input() fieldHelperText: TextValue;
  @Input() actionBody: TextValue;
  @Input() clickableBody: TextValue;
  @Input() clickableHeader: TextValue;

  @Input({ transform: booleanAttribute }) translate = true;
  /** Shows line feeds as line breaks. */
  @Input({ transform: booleanAttribute }) checkLineBreaks = false;
  /** Turns web and e-mail addresses into links. For texts that people wrote. */
  @Input({ transform: booleanAttribute }) linkify = false;
  /** Allows bold words and links in the text. Only for our own texts, with every value in them through `escapeHtml`. */
  @Input({ transform: booleanAttribute }) markup = false;
  @Input({ transform: booleanAttribute }) rippleEffect = false;

  // An emitter, not an output: the text is a button only if somebody listens.
  @Output() readonly action = new EventEmitter<void>();

  private readonly press = guardPress(() => this.action.emit());
  private readonly content = signal<() => Shown>(() => NOTHING);
  // Reads the display language, so the text follows it.
  protected readonly shown = computed(() => this.content()());

  ngOnChanges(): void {
    const [style, another] = STYLES.filter((name) => this[name] !== undefined);
    // Shows nothing if two styles are given.
    this.content.set(style && !another ? () => this.show(style) : () => NOTHING);
  }

  private show(style: TextStyle): Shown {
    const value = this[style];
    const text = value && this.translate ? translate(String(value)) : value;
    const html = parseText(text, this.checkLineBreaks, this.linkify, this.markup);
    if (!html) return NOTHING;
    if (this.action.observed) return { kind: 'button', look: `body-text ${this.clickableLook(style)}`, html };
    const kind = style === 'h3' ? 'heading' : html === String(text) && !this.markup ? 'text' : 'markup';
    return { kind, look: `body-text ${LOOKS[style]}`, html };
  }

  private clickableLook(style: TextStyle): string {
    return (
      CLICKABLE_LOOKS[style] ?? (this.rippleEffect ? 'link action-body-inline' : 'clickable-body-inline')
    );
  }

  protected executeAction(event: Event): void {
    event.preventDefault();
    event.stopPropagation();
    this.press();
  }
}
