import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  effect,
  type ElementRef,
  EnvironmentInjector,
  inject,
  Injector,
  signal,
  type Type,
  untracked,
  viewChild,
  ViewContainerRef,
} from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { BackdropDirective } from '~/core/modal/backdrop-directive';
import { isModalOpen } from '~/core/modal/open-modals';
import { holdsEntries } from '~/core/navigation/leaving';
import { NewDocument } from '~/core/navigation/new-document';
import { PageInstance } from '~/core/navigation/page-instance';
import { PageFinder } from '~/core/navigation/page-finder';
import { restoreScroll, scrollPlaces } from '~/core/navigation/page-scroll';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoadingBarComponent } from '~/ui-kit/layout/loading-bar/loading-bar-component';
import { MissingPageComponent } from '../missing-page-component';
import type { PanelEntry } from './panel-entry';
import { panelRoute } from './panel-route';
import { RightSidePanelService } from './right-side-panel-service';

/** Draws the right side panel: a dialog over the main page with the page on top of the panel's stack. */
@Component({
  selector: 'app-right-side-dialog-content',
  imports: [ImageComponent, LoadingBarComponent, MissingPageComponent, NgTemplateOutlet, TranslatePipe],
  templateUrl: './dynamic-dialog-container-component.html',
  styleUrl: './dynamic-dialog-container-component.scss',
  hostDirectives: [BackdropDirective],
  host: {
    '[class.closing]': 'panel.isClosing()',
    '(document:keydown.escape)': 'pressEscape($event)',
  },
})
export class DynamicDialogContainerComponent {
  private readonly pages = inject(PageFinder);
  private readonly newDocument = inject(NewDocument);
  private readonly environment = inject(EnvironmentInjector);
  private readonly injector = inject(Injector);
  protected readonly panel = inject(RightSidePanelService);

  private readonly dialog = viewChild.required<ElementRef<HTMLElement>>('dialog');
  private readonly body = viewChild.required<ElementRef<HTMLElement>>('body');
  private readonly place = viewChild.required('place', { read: ViewContainerRef });

  private readonly shown = signal<PanelEntry | undefined>(undefined);
  protected readonly isMissing = signal(false);
  protected readonly bar = computed(() => this.shown()?.page?.header.bar());
  /** The page's own title. Until the page's code is there, the route's title. */
  protected readonly title = computed(() => {
    const bar = this.bar();
    if (bar) return bar.panelTitle();
    return this.shown()?.page?.header.title() ?? (this.panel.top()?.found.route.data?.['title'] as string);
  });
  /** Whether the page's code or data are still loading. */
  protected readonly isWaiting = computed(() =>
    this.shown() ? this.bar()?.loading() === true : !this.isMissing(),
  );

  constructor() {
    inject(BackdropDirective).backdropPress.subscribe(({ detail }) => {
      // Ignores the second press of a double click that has opened the panel.
      if (detail < 2) this.panel.pressClose();
    });
    effect(() => {
      const entry = this.panel.top();
      untracked(() => void this.show(entry));
    });
    inject(DestroyRef).onDestroy(() => this.clear());
  }

  /** Shows a page. Also runs after a press on "Try Again", if the page's code could not be loaded. */
  protected async show(entry: PanelEntry | undefined): Promise<void> {
    this.clear();
    if (!entry) return;
    try {
      const { route } = entry.found;
      const component = this.pages.loaded(route) ?? (await this.pages.load(route));
      if (this.panel.top() !== entry) return;
      if (entry.page?.component) this.place().insert(entry.page.component.hostView);
      else this.create(entry, component);
      entry.page?.inPanel.set(true);
      entry.page?.restoreScroll?.();
      this.shown.set(entry);
      this.takeFocus();
    } catch (error) {
      console.error(error);
      const isStillHere = () => this.panel.top() === entry;
      const helps = await this.newDocument.open(error, isStillHere, this.panel.asFullPages());
      if (!isStillHere()) return;
      if (helps) this.panel.goBackInLayers(Infinity);
      else this.isMissing.set(true);
    }
  }

  protected pressEscape(event: Event): void {
    // Menus and modals above the panel handle the key themselves.
    const target = event.target as Node;
    const isOurs = target === document.body || this.dialog().nativeElement.contains(target);
    if (isOurs && !isModalOpen() && !event.defaultPrevented) this.panel.pressClose();
  }

  private create(entry: PanelEntry, component: Type<unknown>): void {
    const page = new PageInstance(entry.params, this.environment, [
      { provide: ActivatedRoute, useFactory: () => panelRoute(entry.found) },
    ]);
    page.inPanel.set(true);
    page.component = this.place().createComponent(component, { environmentInjector: page.injector });
    entry.page = page;
    restoreScroll(this.body().nativeElement, entry.scrolled);
  }

  private clear(): void {
    const entry = this.shown();
    this.shown.set(undefined);
    this.isMissing.set(false);
    if (!entry?.page) return;
    entry.scrolled = scrollPlaces(this.body().nativeElement);
    entry.heldEntries = holdsEntries(this.body().nativeElement);
    // Destroys the page, unless it has moved to the window.
    if (entry.page.inPanel()) entry.page.destroy();
    entry.page = undefined;
  }

  /** Focuses the panel, unless the page focused a field: screen readers read the title, and Tab goes on from here. */
  private takeFocus(): void {
    afterNextRender(
      () => {
        // A panel that is already closing has given the focus back, and must not take it again.
        if (this.panel.isClosing() || this.body().nativeElement.contains(document.activeElement)) return;
        this.dialog().nativeElement.focus();
      },
      { injector: this.injector },
    );
  }
}
