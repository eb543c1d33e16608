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
  untracked,
  viewChild,
  ViewContainerRef,
} from '@angular/core';
import { NgTemplateOutlet } from '@angular/common';
import { ActivatedRoute } from '@angular/router';
import { OpenPage } from '~/core/navigation/open-page';
import { PageFinder } from '~/core/navigation/page-finder';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import type { PanelEntry } from './panel-entry';
import { panelRoute } from './panel-route';
import { RightSidePanelService } from './right-side-panel-service';

/** Draws the right side panel: a dialog over the main page with the page on top of the panel's stack. */
@Component({
  selector: 'app-right-side-dialog-content',
  imports: [ImageComponent, NgTemplateOutlet, TranslatePipe],
  templateUrl: './dynamic-dialog-container-component.html',
  styleUrl: './dynamic-dialog-container-component.scss',
  host: { '(document:keydown.escape)': 'pressEscape($event)' },
})
export class DynamicDialogContainerComponent {
  private readonly pages = inject(PageFinder);
  private readonly environment = inject(EnvironmentInjector);
  private readonly injector = inject(Injector);
  protected readonly panel = inject(RightSidePanelService);

  private readonly dialog = viewChild.required<ElementRef<HTMLElement>>('dialog');
  private readonly place = viewChild.required('place', { read: ViewContainerRef });

  protected readonly page = signal<OpenPage | undefined>(undefined);
  protected readonly isMissing = signal(false);
  protected readonly bar = computed(() => this.page()?.header.bar());
  /** The page says its title itself; until its code is there, the route knows one. */
  protected readonly title = computed(() => {
    const bar = this.bar();
    return bar ? bar.panelTitle() : (this.panel.top()?.found.route.data?.['title'] as string | undefined);
  });

  constructor() {
    effect(() => {
      const entry = this.panel.top();
      untracked(() => void this.show(entry));
    });
    inject(DestroyRef).onDestroy(() => this.page()?.component?.destroy());
  }

  /** Also after a press on "Try Again" when the page's code could not be fetched. */
  protected async show(entry: PanelEntry | undefined): Promise<void> {
    this.page()?.component?.destroy();
    this.page.set(undefined);
    this.isMissing.set(false);
    if (!entry) return;
    try {
      const { route } = entry.found;
      const component = this.pages.loaded(route) ?? (await this.pages.load(route));
      if (this.panel.top() !== entry) return;
      const page = new OpenPage(entry.params, this.environment, [
        { provide: ActivatedRoute, useFactory: () => panelRoute(entry.found) },
      ]);
      page.inPanel.set(true);
      page.component = this.place().createComponent(component, { environmentInjector: page.injector });
      this.page.set(page);
      this.takeFocus();
    } catch (error) {
      console.error(error);
      this.isMissing.set(true);
    }
  }

  protected pressEscape(event: Event): void {
    // Menus and modals above the panel take the key for themselves.
    const target = event.target as Node;
    const isOurs = target === document.body || this.dialog().nativeElement.contains(target);
    if (isOurs && !event.defaultPrevented) this.panel.closeRightSidePanel();
  }

  /** Screen readers read the page's title, and the Tab key goes on from here, unless the page chose a field. */
  private takeFocus(): void {
    afterNextRender(
      () => {
        const dialog = this.dialog().nativeElement;
        if (!dialog.querySelector('main')?.contains(document.activeElement)) dialog.focus();
      },
      { injector: this.injector },
    );
  }
}
