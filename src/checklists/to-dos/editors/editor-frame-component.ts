import {
  Component,
  DestroyRef,
  ElementRef,
  computed,
  afterNextRender,
  booleanAttribute,
  inject,
  input,
  output,
  ApplicationRef,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import type { EditorDraft } from '../editing/drafts';

/**
 * The box around an editor inside a card. Its buttons carry the attribute `footer`. The box comes into sight and takes
 * the focus if the person has just opened the editor or its list, but not after a refused save. When it closes, the row
 * in its place gets the focus.
 */
@Component({
  selector: 'app-editor-frame',
  imports: [ImageComponent, TranslatePipe],
  template: `
    @if (heading(); as heading) {
      <header>
        <h3>{{ heading | translate }}</h3>
        @if (canClose()) {
          <vesk-image
            class="no-margin"
            src="assets/svg/close.svg"
            width="18"
            label="Close"
            (action)="closed.emit()"
          />
        }
      </header>
    }
    <ng-content />
    <footer><ng-content select="[footer]" /></footer>
  `,
  styleUrl: './editor-frame-component.scss',
  host: {
    role: 'group',
    tabindex: '-1',
    '[attr.aria-label]': 'label()',
    '(document:pointerdown)': 'notePress($event)',
  },
})
export class EditorFrameComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** Whether the last press was inside this box. */
  private isInUse = true;

  readonly draft = input.required<EditorDraft>();
  readonly heading = input<string | null>(null);
  readonly canClose = input(false, { transform: booleanAttribute });
  readonly startsInField = input(false, { transform: booleanAttribute });
  readonly closed = output();

  protected readonly label = computed(() => translate(this.heading() ?? '') || null);

  constructor() {
    const { injector } = inject(ApplicationRef);
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const home = this.element.closest('app-card-item, app-checklist-card');
      destroyRef.onDestroy(() => afterNextRender(() => giveFocusBack(home, this.isInUse), { injector }));
      this.takeFocus();
    });
  }

  protected notePress({ target }: Event): void {
    this.isInUse = this.element.contains(target as Node);
  }

  private takeFocus(): void {
    if (!this.draft().wantsFocus) return;
    this.draft().wantsFocus = false;
    const field = this.startsInField() ? this.element.querySelector<HTMLElement>('input, textarea') : null;
    this.element.scrollIntoView({ block: 'nearest' });
    (field ?? this.element).focus({ preventScroll: !field });
  }
}

/** Focuses the row of the closed editor if nothing else has the focus. Scrolls there if the editor was in use. */
function giveFocusBack(home: Element | null, isInUse: boolean): void {
  if (document.activeElement !== document.body) return;
  const row = home?.querySelector(':scope > div.keeps-editor');
  if (isInUse) row?.scrollIntoView({ block: 'nearest' });
  row?.querySelector('button')?.focus({ preventScroll: true });
}
