import { NgComponentOutlet } from '@angular/common';
import {
  Component,
  DestroyRef,
  type ElementRef,
  Injector,
  ViewEncapsulation,
  afterNextRender,
  afterRenderEffect,
  computed,
  effect,
  inject,
  resource,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { filter } from 'rxjs';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { environment } from '~/core/environment/environment';
import { ModalRef } from '~/core/modal/modal-ref';
import { holdsEntries, Leaving } from '~/core/navigation/leaving';
import { NewDocument } from '~/core/navigation/new-document';
import { PageFinder } from '~/core/navigation/page-finder';
import { PageLocation } from '~/core/navigation/page-location';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { LoadingBarComponent } from '~/ui-kit/layout/loading-bar/loading-bar-component';
import { needsProperty } from '../shared/onboarding-flow';
import { GOALS_PAGE, StepHost } from '../shared/steps/step-host';
import { type ModalFlow, flowTexts, isModalFlow } from './modal-flows';
import { loadModalPage } from './modal-page';
import { ModalPages } from './modal-pages';
import { ModalStepHost } from './modal-step-host';

/**
 * Leads through a flow of getting started. Parameter: `flow`. Closes with `true` when the flow is done or goes on
 * elsewhere. `OnboardingModalService` opens it.
 */
@Component({
  selector: 'vesk-onboarding-modal',
  imports: [
    ImageComponent,
    LoaderComponent,
    LoadingBarComponent,
    NgComponentOutlet,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './onboarding-modal-component.html',
  styleUrl: './onboarding-modal-component.scss',
  providers: [ModalPages],
  encapsulation: ViewEncapsulation.None,
})
export class OnboardingModalComponent {
  private readonly injector = inject(Injector);
  private readonly client = inject(ClientService);
  private readonly finder = inject(PageFinder);
  private readonly util = inject(UtilService);
  private readonly window = inject(WindowService);
  private readonly newDocument = inject(NewDocument);
  private readonly leaving = inject(Leaving);
  private readonly life = inject(DestroyRef);
  private readonly content = viewChild.required<ElementRef<HTMLElement>>('content');
  protected readonly modal = inject<ModalRef<true>>(ModalRef);
  protected readonly pages = inject(ModalPages);

  private readonly flow = inject(PageParams).get<ModalFlow>('flow') ?? 'goals';
  /** The flow of the shown page. The goals can lead to other flows. */
  private readonly shownFlow = computed(() => this.pages.topics().findLast(isModalFlow) ?? this.flow);
  private readonly properties = query(() =>
    needsProperty(this.shownFlow()) ? this.client.properties : null,
  );
  protected readonly isWide = computed(() => this.window.isDesktopRes);
  protected readonly texts = computed(() =>
    flowTexts(this.shownFlow(), {
      lacksProperty: this.properties.data()?.length === 0,
      isWide: this.isWide(),
    }),
  );
  protected readonly offersCall = !!environment.web_site;

  protected readonly page = resource({
    params: () => this.pages.shown(),
    loader: async ({ params: { name, params } }) => ({
      component: await loadModalPage(name, this.finder),
      injector: Injector.create({
        parent: this.injector,
        providers: [
          { provide: PageParams, useValue: params },
          { provide: ModalStepHost, useFactory: () => new ModalStepHost() },
          { provide: StepHost, useExisting: ModalStepHost },
        ],
      }),
    }),
  });

  constructor() {
    // The schedule needs properties first.
    this.pages.open(this.flow === 'schedule' ? 'property' : this.flow);
    this.closeForOtherPages();
    this.takeBack();
    afterRenderEffect(() => {
      if (!this.page.hasValue()) return;
      const { nativeElement: content } = this.content();
      content.scrollTop = 0;
      // Replaces the focus that was lost with the former page.
      if (!content.contains(document.activeElement)) content.focus();
    });
  }

  /**
   * Tries to load the page again. If this takes a new start of the application, the page of the goals opens instead of
   * the modal.
   */
  protected async tryAgain(): Promise<void> {
    const goals = { path: GOALS_PAGE, values: {} };
    const helps = await this.newDocument.open(this.page.error(), () => !this.life.destroyed, [goals]);
    if (!helps) this.page.reload();
  }

  protected goBack(): void {
    this.leaving.leave(holdsEntries(this.content().nativeElement), () => this.pages.goBack());
  }

  protected openScheduleCallModal(): void {
    void this.util.openUrl(`${environment.web_site}/demo`);
  }

  /** Lets the browser's Back do the same as the arrow. On the first page it closes the modal. */
  private takeBack(): void {
    const location = inject(PageLocation);
    // Registers after the modal's own handling of Back, since the newest is asked first.
    afterNextRender(() => {
      const wants = (step: string) => step === 'back' && this.pages.canGoBack();
      this.life.onDestroy(location.takeSteps({ wants, take: () => this.goBack() }));
    });
  }

  /** Closes the modal if a step opens a page outside getting started: the page would lie hidden below it. */
  private closeForOtherPages(): void {
    const panel = inject(RightSidePanelService);
    const below = untracked(panel.top);
    effect(() => {
      if (panel.top() !== below) this.modal.close(true);
    });
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationStart),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.modal.close(true));
  }
}
