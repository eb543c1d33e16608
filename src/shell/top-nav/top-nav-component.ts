import { NgTemplateOutlet } from '@angular/common';
import {
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  effect,
  EventEmitter,
  inject,
  input,
  Output,
  output,
  type TemplateRef,
  untracked,
  viewChild,
} from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ModalRef } from '~/core/modal/modal-ref';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { Leaving } from '~/core/navigation/leaving';
import { type PageBar, PageHeader } from '~/core/navigation/page-header';
import { PageLocation } from '~/core/navigation/page-location';
import type { PageValues } from '~/core/navigation/page-params';
import type { PageData } from '~/core/navigation/page-route';
import { inLook } from '~/core/theme/theme-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { HeaderMenuItem } from '~/models/header-menu-item';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { AgentButtonComponent } from '~/ui-kit/layout/agent-button/agent-button-component';
import { DropDownMenuComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-component';
import { DropDownMenuItemComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-item-component';
import { LoadingBarComponent } from '~/ui-kit/layout/loading-bar/loading-bar-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import type { HeaderIconItem } from './header-icon-item';
import { accountLogo } from '../account-logo';
import { RightSidePanelService } from '../panel/right-side-panel-service';
import { NotificationBellComponent } from '../notification-bell/notification-bell-component';

/**
 * The header of a page: its title, the way back and a few actions. On a full page it is a bar along the top; in the
 * right side panel the panel's own header says the same, so a page states it once:
 *
 *     <vesk-top-nav title="Edit Rooms" canGoBack linkIcon="trash" (linkAction)="delete()" />
 *
 * With the class "mobile" the bar is left out on desktop windows, with "desktop" on narrow ones.
 */
@Component({
  selector: 'vesk-top-nav',
  imports: [
    AgentButtonComponent,
    DropDownMenuComponent,
    DropDownMenuItemComponent,
    ImageComponent,
    LoadingBarComponent,
    NgTemplateOutlet,
    NotificationBellComponent,
    ToggleComponent,
    TranslatePipe,
  ],
  templateUrl: './top-nav-component.html',
  styleUrl: './top-nav-component.scss',
  // Removes the attribute `title`, which would also be the browser's tooltip.
  host: { '[attr.title]': 'null' },
})
export class TopNavComponent implements PageBar {
  private readonly leaving = inject(Leaving);
  private readonly modal = inject(ModalRef, { optional: true });
  private readonly route = inject(ActivatedRoute, { optional: true });
  protected readonly inPanel = inject(IN_PANEL);
  protected readonly cantGoBack = (this.route?.snapshot.data as PageData | undefined)?.cantGoBack === true;

  readonly title = input<string | null>();
  /** The title in the right side panel, if it differs. */
  readonly titleInPanel = input<string | null>();
  /** Whether the title is a name, which is not translated. */
  readonly titleIsName = input(false, { transform: booleanAttribute });

  /** Shows a back arrow, unless the page's route says `cantGoBack`. The panel's header has its own arrow. */
  readonly canGoBack = input(false, { transform: booleanAttribute });
  /** The page to which the arrow leads, by default the page before. */
  readonly customBack = input<string | null>();
  /** Values for the page to which the arrow leads. */
  readonly backValues = input<PageValues>({});
  /** Runs before the arrow leads back. If it returns false, the page stays. */
  readonly customBackAction = input<() => unknown>();
  /** What the arrow does, in the panel too, while the page has a step of its own to go back to. */
  readonly innerBack = input<(() => void) | null>(null);
  /** The icon at the left, and its label. It is shown while `closeItemAction` has a listener. */
  readonly closeIcon = input('close');
  readonly closeLabel = input('Close');
  readonly noLogo = input(false, { transform: booleanAttribute });
  readonly showFullLogo = input(false, { transform: booleanAttribute });

  /** Shows a spinner, while the page loads or saves. */
  readonly loading = input(false, { transform: booleanAttribute });
  /** An on/off switch for what the page shows. */
  readonly toggle = input<boolean | null>();
  readonly disabledToggle = input(false, { transform: booleanAttribute });
  readonly dropdownMenu = input<readonly HeaderMenuItem[]>([]);
  readonly icons = input<readonly HeaderIconItem[]>([]);
  /** Shows the AI agent's button to rental accounts, or with `forceShowAgentIcon` to everybody. */
  readonly showAgentIcon = input(false, { transform: booleanAttribute });
  readonly forceShowAgentIcon = input(false, { transform: booleanAttribute });
  /** Names the agent's button, which has no text. */
  readonly agentLabel = input('');
  /** "notification" is the bell with its count, "edit" a button, anything else an icon by its name or path. */
  readonly linkIcon = input<string | null>();
  /** What the icon does, for screen readers. */
  readonly linkLabel = input<string | null>();
  readonly disabledLinkAction = input(false, { transform: booleanAttribute });

  readonly backAction = output();
  readonly toggleChange = output<boolean>();
  readonly menuAction = output<string>();
  readonly iconAction = output<string>();
  readonly agentAction = output();
  readonly linkAction = output();
  // An emitter, not an output: the close icon is shown only while somebody listens.
  @Output() readonly closeItemAction = new EventEmitter<void>();

  readonly panelTitle = computed(() => this.titleInPanel() ?? this.title());
  readonly actions = viewChild<TemplateRef<unknown>>('actionsTemplate');

  protected readonly linkSrc = computed(() => {
    const icon = this.linkIcon() ?? '';
    return icon.includes('/') ? icon : `assets/svg/${icon}.svg`;
  });
  protected readonly logo = accountLogo();
  protected readonly inLook = inLook;

  constructor() {
    const header = inject(PageHeader, { optional: true });
    header?.bar.set(this);
    inject(DestroyRef).onDestroy(() => header?.bar.update((bar) => (bar === this ? undefined : bar)));
    this.takeSteps();
  }

  /** On a full page, the browser's Back does the same as an arrow that does more than a step back. */
  private takeSteps(): void {
    const [location, panel] = [inject(PageLocation), inject(RightSidePanelService)];
    const doesMore = computed(
      () => !!this.innerBack() || (!this.customBack() && Object.keys(this.backValues()).length > 0),
    );
    effect((onCleanup) => {
      if (!doesMore() || this.modal || this.inPanel()) return;
      const wants = (step: string) => step === 'back' && !untracked(panel.isOpen);
      onCleanup(location.takeSteps({ wants, take: () => void this.goBack() }));
    });
  }

  protected async goBack(): Promise<void> {
    const innerBack = this.innerBack();
    if (innerBack) return innerBack();
    this.backAction.emit();
    if ((await this.customBackAction()?.()) === false) return;
    if (this.modal) this.modal.dismiss();
    else await this.leaving.leavePage(this.customBack(), this.backValues());
  }
}
