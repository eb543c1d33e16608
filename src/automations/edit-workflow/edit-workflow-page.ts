/*
 * Opens a workflow on construction and feeds the resulting draft to the heading, status, title
 * control and publishing through one computed signal. A chosen trigger or action type goes to
 * `StepChoices`, whose promise the draft tracks, while types that are still to come lead to the
 * feature request page. Publishing marks and checks the fields, gets a review, then asks the
 * person. The draft is saved when the page is destroyed and before the question about deletion.
 * `EditorState` is provided here, so the cards of one page share their search text and errors
 * without affecting another page.
 */
import {
  afterNextRender,
  ApplicationRef,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Validators } from '@angular/forms';
import { fromEvent } from 'rxjs';
import { controlOf } from '~/core/forms/control-of';
import { CustomValidators } from '~/core/forms/custom-validators';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { isTouch } from '~/ui-kit/elements/select/is-touch';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WorkflowDeletion } from '../shared/workflow-deletion';
import { StepHeadingComponent } from '../step-heading-component';
import type { WorkflowActionType, WorkflowTriggerType } from '../workflow-catalogue';
import { ActionCardComponent } from './action-card-component';
import type { ActionCard, DraftStep } from './draft-step';
import { DraftViewComponent } from './draft-view-component';
import { EditorState } from './editor-state';
import { StepChoices } from './step-choices';
import { StepChooserComponent } from './step-chooser-component';
import { TriggerCardComponent } from './trigger-card-component';
import type { WorkflowDraft } from './workflow-draft';
import { WorkflowDrafts } from './workflow-drafts';
import { type EditWorkflowParams, WorkflowOpening } from './workflow-opening';
import { WorkflowPublishing } from './workflow-publishing';

// Not translated: the trigger's name in the catalogue.
const REQUEST_TRIGGER = 'Request Trigger';

/** Builds a workflow, and saves every change as a draft. Parameters: `EditWorkflowParams`. */
@Component({
  selector: 'app-edit-workflow-page',
  imports: [
    ActionCardComponent,
    AlertComponent,
    ButtonComponent,
    CardComponent,
    DraftViewComponent,
    ErrorMessageComponent,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
    StepChooserComponent,
    StepHeadingComponent,
    TextComponent,
    TranslatePipe,
    TriggerCardComponent,
  ],
  templateUrl: './edit-workflow-page.html',
  styleUrl: './edit-workflow-page.scss',
  providers: [EditorState],
})
export class EditWorkflowPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);
  private readonly drafts = inject(WorkflowDrafts);
  private readonly choices = inject(StepChoices);
  private readonly deletion = inject(WorkflowDeletion);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * `afterNextRender` is called from event handlers here, outside an injection context, so it
   * needs an injector passed in. This one belongs to the application and outlives the page, so the
   * callbacks must cope with elements that are gone.
   */
  private readonly injector = inject(ApplicationRef).injector;

  protected readonly inPanel = inject(IN_PANEL);
  protected readonly isMember = inject(Viewer).isMember;
  protected readonly state = inject(EditorState);
  protected readonly opening = new WorkflowOpening();
  protected readonly publishing = new WorkflowPublishing();
  private readonly draft = computed(() => this.opening.data()?.draft);

  protected readonly title = controlOf(
    () => this.draft()?.title(),
    [Validators.required, CustomValidators.notBlank],
  );
  /** The trigger that "Change Trigger" replaces. It stays in the draft until another is chosen. */
  protected readonly triggerPutAside = signal<DraftStep | null>(null);
  /**
   * Compares step objects by identity. Once another trigger is set in the draft, it differs from
   * the one put aside and shows without the signal being reset.
   */
  protected readonly trigger = computed(() => {
    const trigger = this.draft()?.trigger();
    return trigger === this.triggerPutAside() ? null : trigger;
  });

  protected readonly heading = computed(() => {
    if (!this.draft()) return '';
    if (this.isMember()) return 'Workflow';
    return this.opening.isAddingWorkflow ? 'Add Workflow' : 'Edit Draft';
  });
  protected readonly canDelete = computed(
    () => !!this.draft() && !this.opening.isAddingWorkflow && !this.isMember(),
  );
  /**
   * The order of the tests decides: a failure blanks the status, and unsaved changes come before
   * an earlier success. After one save and a further edit it reads "Saving Draft..." again.
   */
  protected readonly status = computed(() => {
    const draft = this.draft();
    if (!draft || draft.failure()) return '';
    if (draft.unsaved()) return 'Saving Draft...';
    if (draft.didMakeNewDraft()) return 'Draft Saved.';
    return this.opening.isAddingWorkflow
      ? 'Edit a field to make a draft.'
      : 'Edit a field to save a new draft.';
  });

  constructor() {
    void this.opening.refetch();
    // Reads the draft at the time of destruction, not now, when nothing is opened yet. The save is
    // started but cannot be awaited here.
    inject(DestroyRef).onDestroy(() => void this.draft()?.save());
    this.title.valueChanges.subscribe((title) => {
      const draft = this.draft();
      // A title equal to the draft's own is not written back, so a value that came from the draft
      // does not count as a rename.
      if (title !== null && title !== draft?.title()) draft?.rename(title);
    });
    fromEvent(document, 'visibilitychange')
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        // The event fires both when the tab is hidden and when it is shown again. The draft is
        // looked up each time because it may have been opened after this subscription.
        const draft = this.draft();
        // Ignores a failure: the shown draft is still good.
        if (draft && !document.hidden) this.drafts.takeNewer(draft).catch(() => undefined);
      });
  }

  @Loading({ bar: true })
  protected async selectTrigger(draft: WorkflowDraft, type: WorkflowTriggerType): Promise<void> {
    const { recommendedWorkflowIndex } = this.params.all() as EditWorkflowParams;
    const request = { featureType: 'trigger', recommendedWorkflowIndex };
    // The catalogue entry for requests leads to the form without a feature, while a type that is
    // coming soon is passed along as one. Only the last branch touches the draft.
    if (type.name === REQUEST_TRIGGER) await this.requestFeature(request);
    else if (type.coming_soon) await this.requestFeature({ feature: type, ...request });
    else await this.choose(draft, this.choices.selectTrigger(draft, type));
  }

  protected addAction(draft: WorkflowDraft): void {
    draft.addCard();
    // Focusing a field on a touch device would open the on-screen keyboard, so there the card is
    // just added.
    if (isTouch()) return;
    const startSearch = () => {
      const search = this.host.querySelector<HTMLElement>('app-action-card:last-of-type input');
      // The browser's own scrolling on focus is turned off, because the next line places the field
      // in the middle.
      search?.focus({ preventScroll: true });
      search?.scrollIntoView({ block: 'center' });
    };
    // The new card has no element until the next render, so the search field can be looked up only
    // then.
    afterNextRender(startSearch, { injector: this.injector });
  }

  @Loading({ bar: true })
  protected async selectActionType(
    draft: WorkflowDraft,
    card: ActionCard,
    type: WorkflowActionType,
  ): Promise<void> {
    if (!type.coming_soon) {
      await this.choose(draft, this.choices.selectActionType(draft, card, type));
      // Finds the card by id after the wait, since its position may have changed meanwhile. If it
      // is gone, the index is -1, no element matches and nothing is focused.
      return this.startInRule(draft.cards().findIndex(({ id }) => id === card.id));
    }
    this.params.set({ hasEmptyCard: true } satisfies EditWorkflowParams);
    await this.requestFeature({ feature: type, featureType: 'action' });
  }

  /** Focuses the first select of a condition, not the control before it, which removes the rule. */
  private startInRule(index: number): void {
    const start = () => {
      const card = this.host.querySelectorAll('app-action-card')[index];
      card?.querySelector<HTMLElement>('filter-nested-form mat-select')?.focus();
    };
    // Used twice: the first render draws the fields of the chosen type, and after the import
    // another render is needed before a select can be focused.
    const onceDrawn = (action: () => void) => afterNextRender(action, { injector: this.injector });
    // Waits for the code of selects, which may not be loaded yet.
    onceDrawn(() => void import('~/ui-kit/elements/select/choice-component').then(() => onceDrawn(start)));
  }

  /**
   * Ends quietly if no draft is opened, the check fails or the review gives nothing. As an arrow
   * function it keeps `this` when it is handed over as a value.
   */
  protected readonly publishWorkflowVersion = async () => {
    const draft = this.draft();
    if (!draft || !this.check(draft)) return;
    const review = await this.publishing.review(draft);
    if (!review) return;
    // Not awaited: while this button runs, the question could not be answered.
    this.publishing.offer(draft, review).catch((error: unknown) => {
      // No caller sees the rejection of a promise that is not awaited, so it has to be reported
      // here.
      this.state.errorMessage.set(errorMessage(error));
      this.util.showError(errorMessage(error));
    });
  };

  /**
   * Takes a promise, not a function: the choice has already begun when this is called, and only
   * its tracking by the draft goes through `pressAction`.
   */
  private readonly choose = pressAction(
    (draft: WorkflowDraft, choice: Promise<void>) => draft.track(choice),
    5000,
  );

  protected async deleteWorkflow(): Promise<void> {
    const draft = this.draft();
    if (!draft) return;
    // Starts saving pending edits without holding up the question, so they are on their way if the
    // person decides to keep the workflow.
    void draft.save();
    if (!(await this.deletion.ask(draft.workflowId, (message) => this.state.errorMessage.set(message))))
      return;
    await this.panel.returnTo(this.params, 'automations/workflows');
  }

  /** Whether the draft is complete. Marks what is missing. */
  private check(draft: WorkflowDraft): boolean {
    // Both are set before the first test, so another press clears the message of the last attempt
    // even if the check fails again.
    this.state.submitted.set(true);
    this.state.errorMessage.set('');
    const trigger = this.trigger();
    // Uses the page's `trigger`, so one that is put aside counts as missing although the draft
    // still holds it. With an invalid title this message is skipped, and the marks below point to
    // the title instead.
    if (this.title.valid && (!trigger || !draft.cards()[0]?.step)) {
      this.util.showError('Please add a trigger and action to this workflow before publishing.');
      return false;
    }
    const steps = [trigger, ...draft.actions()];
    // The trigger can still be missing here when the title is invalid, hence the optional access.
    // The result stays false in that case because of the title.
    const isIncomplete = steps.some((step) => step?.inputs.some((input) => step.lacks(input)));
    if (this.title.valid && !isIncomplete) return true;
    // The marks are drawn by the render that follows `submitted`, so the search for the first one
    // in document order waits for it.
    const showFirst = () =>
      this.host.querySelector('[aria-invalid="true"], .incomplete')?.scrollIntoView({ block: 'center' });
    afterNextRender(showFirst, { injector: this.injector });
    return false;
  }

  private requestFeature(values: Record<string, unknown>): Promise<void> {
    return this.panel.navigateTo('automations/feature-request', values);
  }
}
