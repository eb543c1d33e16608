import { Component, computed, inject, linkedSignal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { CardPlaceholdersComponent } from '~/automations/shared/card-placeholders-component';
import type { Workflow, WorkflowTemplate } from '~/automations/shared/workflow';
import { WorkflowDeletion } from '~/automations/shared/workflow-deletion';
import { WorkflowsProvider } from '~/automations/shared/workflows-provider';
import { ItemCreation } from '~/concierge/shared/requests/item-creation';
import { CONCIERGE_TASK } from '~/concierge/shared/tickets';
import { allOrFirstFailure } from '~/core/data/all-or-first-failure';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { together } from '~/core/data/together';
import { FormDirective, sameEntries } from '~/core/forms/form-directive';
import { isNotFound } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { pressAction } from '~/core/util/press-action';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';

// Not translated: the names are keys.
const DEFAULT_WORKFLOW_NAMES = [
  'Friendly Reminder Email',
  'Job Alert',
  'Job Scheduled Email',
  'Same Day Job Scheduled Email',
];

/** Creates workflows from the platform's templates, and asks the concierge for others. */
@Component({
  selector: 'app-automate-workflows-onboarding',
  imports: [
    ButtonComponent,
    CardPlaceholdersComponent,
    FormDirective,
    ImageComponent,
    LoadErrorComponent,
    StepFrameComponent,
    TextareaComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './automate-workflows-onboarding-component.html',
  styleUrl: './automate-workflows-onboarding-component.scss',
})
export class AutomateWorkflowsOnboardingComponent {
  private readonly provider = inject(WorkflowsProvider);
  private readonly deletion = inject(WorkflowDeletion);
  private readonly queries = inject(QueryClient);
  private readonly host = stepHost();
  private readonly requests = new ItemCreation();
  private readonly steps = new Steps();

  private readonly workflows = query(() => this.provider.workflows);
  protected readonly templates = query(() => this.provider.templates);
  private readonly both = together(this.workflows, this.templates);
  /** Waits for the present state, even if an older one is cached. */
  protected readonly reads = { ...this.both, pending: this.both.fetching };

  /** The account's workflows before this page has changed any. */
  protected readonly former = linkedSignal<Workflow[] | undefined, Workflow[] | undefined>({
    source: () => (this.workflows.fetching() ? undefined : this.workflows.data()),
    computation: (workflows, before) => before?.value ?? workflows,
  });
  /** The names of the templates that are selected at first: none if the account has no workflow. */
  private readonly preselected = computed(() => (this.former()?.length ? DEFAULT_WORKFLOW_NAMES : []));
  protected readonly selected = linkedSignal<ReadonlySet<string>>(() => new Set(this.preselected()));
  protected readonly isChanged = computed(() => !sameEntries([...this.selected()], this.preselected()));
  /** The id of the workflow for each template, by the template's name. Unselecting a template deletes its workflow. */
  private readonly added = linkedSignal<ReadonlyMap<string, number | undefined>>(
    () =>
      new Map(
        this.former()
          ?.filter(({ name }) => DEFAULT_WORKFLOW_NAMES.includes(name))
          .map(({ name, id }) => [name, id]),
      ),
  );

  protected readonly workflowRequest = new FormControl('', { nonNullable: true });

  protected selectTemplate({ name }: WorkflowTemplate): void {
    this.selected.update((selected) => {
      const others = new Set(selected);
      return others.delete(name) ? others : others.add(name);
    });
  }

  protected readonly saveWorkflows = pressAction(async () => {
    const [selected, added] = [this.selected(), this.added()];
    const removed = [...added.keys()].filter((name) => !selected.has(name)).map((name) => translate(name));
    if (!removed.length) return this.send();
    const loss = translate('This deletes {names}.', { names: removed.join(', ') });
    // Not awaited: while this button runs, the question could not be answered.
    void this.deletion.confirm(loss, () => this.send());
  });

  private async send(): Promise<void> {
    await this.sendRequest(this.workflowRequest.value.trim());
    const [selected, added] = [this.selected(), this.added()];
    await allOrFirstFailure([
      ...this.templates
        .data()!
        .filter(({ name }) => selected.has(name) && !added.has(name))
        .map((template) => this.addTemplate(template)),
      ...[...added].filter(([name]) => !selected.has(name)).map((entry) => this.removeWorkflow(...entry)),
    ]);
    await this.host.finish('automateWorkflows', 'Workflows saved succesfully');
  }

  private async sendRequest(body: string): Promise<void> {
    if (!body) return;
    // Not translated: the concierge reads it.
    const data = { subject: 'Request Workflow(s)', body, emails: [], attachments: [] };
    await this.steps.runFor('request', body, () => this.requests.send({ type: CONCIERGE_TASK, data }));
  }

  private async addTemplate({ id, name }: WorkflowTemplate): Promise<void> {
    const add = () => this.provider.addWorkflowTemplate({ workflow_template_id: id });
    const workflow = await this.steps.create(name, add, () => this.findNew(name));
    const workflowId = workflow?.id ?? (await this.findNew(name))?.id;
    // Lets the template be added again after it was unselected.
    this.steps.forget(name);
    this.added.update((added) => new Map(added).set(name, workflowId));
  }

  private async removeWorkflow(name: string, id?: number): Promise<void> {
    try {
      if (id) await this.deletion.delete(id);
    } catch (error) {
      if (!isNotFound(error)) throw error;
    }
    this.added.update((added) => new Map([...added].filter(([other]) => other !== name)));
  }

  /** Finds the workflow that this page has created from a template. Searches at the same time share one read. */
  private async findNew(name: string): Promise<Workflow | undefined> {
    const former = this.former()?.map(({ id }) => id);
    const workflows = await this.queries.fetch(this.provider.workflows, 0);
    return workflows.find((workflow) => workflow.name === name && !former?.includes(workflow.id));
  }
}
