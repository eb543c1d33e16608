import { computed, inject, signal } from '@angular/core';
import { SaveQueue } from '~/core/data/save-queue';
import { errorMessage, isNotFound } from '~/core/http/api-error';
import type { Workflow, WorkflowVersion } from '../shared/workflow';
import { WorkflowsProvider } from '../shared/workflows-provider';
import { chipOf, cleanOutputs } from '../step-outputs';
import type { InputValues } from '../workflow-catalogue';
import { publishedVersionIsLatestVersion, versionToEdit } from '../workflow-versions';
import { draftBody } from './draft-body';
import { type ActionCard, cardOf, type DraftStep } from './draft-step';
import { cardsOnto, stepOnto } from './onto-newer';
import { type StoredWorkflow, WorkflowReader } from './workflow-reader';

type Part = 'title' | 'draft';

const PAUSE_BEFORE_SAVING = 1000;

/**
 * A workflow in the editor. Saves every change made by the methods here, and nothing else. The answers bring only ids
 * and outputs, so they never change what was typed.
 */
export class WorkflowDraft {
  private readonly workflows = inject(WorkflowsProvider);
  private readonly reader = inject(WorkflowReader);
  private readonly queue = new SaveQueue((part: Part) => this.send(part), PAUSE_BEFORE_SAVING);
  private readonly failures = signal({ title: '', draft: '' });
  /** Changes that wait for a read or an upload. */
  private readonly underWay = signal<readonly Promise<void>[]>([]);
  private stored?: Workflow;
  private isDeleted = false;
  /** Whether the last save had no answer. The draft may have arrived. */
  private isUnanswered = false;
  /** The ids of all triggers that the draft has had. */
  private readonly triggerIds = new Set<number>();

  readonly title = signal('');
  readonly trigger = signal<DraftStep | null>(null);
  readonly cards = signal<readonly ActionCard[]>([]);
  /** The newest known version: as read, or as the last save returned it. */
  latestVersion?: WorkflowVersion;
  /** Counts the changes, so that a read can tell whether something was changed meanwhile. */
  revision = 0;

  readonly publishedVersionIsLatestVersion = signal(false);
  readonly didMakeNewDraft = signal(false);
  /** Why the last save failed. Empty if it succeeded. */
  readonly failure = computed(() => this.failures().draft || this.failures().title);
  readonly unsaved = computed(() => this.queue.unsaved() || this.underWay().length > 0 || !!this.failure());

  readonly actions = computed(() => this.cards().flatMap(({ step }) => step ?? []));
  /** The steps whose outputs a later step can use. */
  readonly sources = computed(() =>
    [this.trigger(), ...this.actions().slice(0, -1)].filter((step) => step !== null),
  );
  readonly chips = computed(() => this.sources().flatMap((step) => step.outputs().map(chipOf)));

  /** Create it where `inject()` works, and where it outlives the editor. */
  constructor(readonly workflowId: number) {}

  fill({ workflow, trigger, actions }: StoredWorkflow): void {
    this.stored = workflow;
    this.latestVersion = versionToEdit(workflow);
    this.title.set(workflow.name);
    this.trigger.set(trigger);
    if (trigger?.stepId) this.triggerIds.add(trigger.stepId);
    this.cards.set(actions.map(cardOf));
    this.publishedVersionIsLatestVersion.set(publishedVersionIsLatestVersion(workflow));
    this.didMakeNewDraft.set(false);
  }

  rename(title: string): void {
    this.title.set(title);
    this.change('title');
  }

  /** `undefined` removes a value. */
  write(step: DraftStep, values: InputValues): void {
    const entries = Object.entries({ ...step.values(), ...values });
    step.values.set(Object.fromEntries(entries.filter(([, value]) => value !== undefined)));
    if (step === this.trigger() || this.actions().includes(step)) this.change('draft');
  }

  setTrigger(step: DraftStep): void {
    this.trigger.set(step);
    this.takeTriggerOf(this.latestVersion);
    this.change('draft');
  }

  /** Adds an empty card, which is not saved yet. */
  addCard(): ActionCard {
    const card = cardOf(null);
    this.cards.update((cards) => [...cards, card]);
    return card;
  }

  setAction({ id }: ActionCard, step: DraftStep): void {
    if (!this.cards().some((card) => card.id === id)) return;
    this.cards.update((cards) => cards.map((card) => (card.id === id ? { id, step } : card)));
    this.change('draft');
  }

  removeCard({ id, step }: ActionCard): void {
    this.cards.update((cards) => cards.filter((card) => card.id !== id));
    if (step) this.change('draft');
  }

  /** Makes `settle` wait for a change that has to read or upload something first. */
  async track(change: Promise<void>): Promise<void> {
    this.revision++;
    this.underWay.update((changes) => [...changes, change]);
    await change.finally(() => this.underWay.update((changes) => changes.filter((one) => one !== change)));
  }

  /** Saves now, including changes whose save has failed before. Never rejects: see `failure`. */
  save(): Promise<void> {
    return this.queue.flush();
  }

  /** Waits until all changes and saves are done. Resolves with whether the back end has everything. */
  async settle(): Promise<boolean> {
    do {
      await Promise.allSettled(this.underWay());
      await this.save();
    } while (this.underWay().length);
    return !this.unsaved();
  }

  /** A placeholder whose step is gone, such as a former trigger. It has no value. Call this once all is saved. */
  lostPlaceholder(): string | undefined {
    const ids = [this.trigger(), ...this.actions()].map((step) => String(step?.stepId));
    const texts = JSON.stringify(this.actions().map((step) => step.values()));
    return [...texts.matchAll(/\{\{(\d+)\.[^{}]+\}\}/g)].find(([, id = '']) => !ids.includes(id))?.[0];
  }

  /** Drops unsaved changes after the workflow was deleted. */
  discard(): void {
    this.isDeleted = true;
    void this.save();
  }

  private change(part: Part): void {
    this.revision++;
    if (part === 'draft') this.publishedVersionIsLatestVersion.set(false);
    this.queue.push(part, part);
  }

  private async send(part: Part): Promise<void> {
    this.failures.update((failures) => ({ ...failures, [part]: '' }));
    if (this.isDeleted) return;
    try {
      await (part === 'title' ? this.sendTitle() : this.sendDraft());
    } catch (error) {
      this.failures.update((failures) => ({ ...failures, [part]: errorMessage(error) }));
      // Gives up a deleted workflow: unsaved changes must not keep the tab open for ever.
      if (!isNotFound(error)) throw error;
    }
  }

  private async sendTitle(): Promise<void> {
    const name = this.title();
    if (!name.trim()) return;
    const { description = '', tags = [] } = this.stored ?? {};
    await this.workflows.updateWorkflow({ name, description, tags }, this.workflowId);
    this.didMakeNewDraft.set(true);
  }

  private async sendDraft(): Promise<void> {
    if (!this.trigger()) return;
    await this.renew();
    const trigger = this.trigger();
    if (!trigger) return;
    const sent = this.actions();
    const body = draftBody(this.workflowId, trigger, this.cards().length ? sent : null);
    this.isUnanswered = true;
    const version = await this.workflows.createWorkflowVersion(body);
    this.isUnanswered = false;
    this.latestVersion = version;
    this.takeTriggerOf(version);
    for (const [position, step] of sent.entries()) {
      const saved = version.workflow_version_actions[position];
      step.stepId = saved?.step_id;
      step.outputs.set(cleanOutputs(saved?.output_variables));
    }
    this.didMakeNewDraft.set(true);
  }

  /**
   * Puts the changes made here on top of what a colleague has saved since. Otherwise saving the whole draft would undo
   * the colleague's work.
   */
  private async renew(): Promise<void> {
    const opened = this.latestVersion;
    // Skips this after a save without an answer: the newer version may be this very draft.
    if (!opened || this.isUnanswered) return;
    const newest = versionToEdit(await this.workflows.getWorkflowWithVersions(this.workflowId));
    if (!newest || newest.id <= opened.id) return;
    const { trigger, actions } = await this.reader.read(this.workflowId);
    this.trigger.update((own) => stepOnto(trigger, opened.workflow_version_trigger, own));
    this.cards.update((cards) => cardsOnto(actions, opened.workflow_version_actions, cards));
  }

  /**
   * Gives the trigger the id of the saved trigger of the same type. So the chips still name it if it was chosen anew.
   */
  private takeTriggerOf(version: WorkflowVersion | undefined): void {
    const [trigger, saved] = [this.trigger(), version?.workflow_version_trigger];
    if (!trigger || saved?.trigger_id !== trigger.start.typeId) return;
    trigger.stepId = saved.step_id;
    trigger.outputs.set(cleanOutputs(saved.output_variables));
    this.triggerIds.add(saved.step_id);
    this.aimAt(trigger);
  }

  /** Makes placeholders of earlier triggers name this trigger, if it has the same output. */
  private aimAt({ stepId, outputs }: DraftStep): void {
    const offered = new Set(outputs().map(({ key }) => key));
    const aimed = (placeholder: string, id: string) => {
      const own = placeholder.replace(id, String(stepId));
      return this.triggerIds.has(Number(id)) && offered.has(own) ? own : placeholder;
    };
    for (const step of this.actions()) {
      const stored = JSON.stringify(step.values());
      const now = stored.replace(/\{\{(\d+)\.[^{}]+\}\}/g, aimed);
      if (now !== stored) this.write(step, JSON.parse(now) as InputValues);
    }
  }
}
