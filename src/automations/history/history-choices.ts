import { inject, signal } from '@angular/core';
import { type InZone, latestToday } from '~/core/format/days';
import { VeskStorage } from '~/core/storage/vesk-storage';
import type { DateRange } from '~/ui-kit/elements/daterange/date-range';
import { rollingPeriod } from '~/ui-kit/elements/daterange/rolling-periods';
import type { Workflow } from '../shared/workflow';
import type { RunsWish } from '../shared/workflows-provider';

export const ALL_WORKFLOWS = 0;

/** The filters of the history, and its shown page. */
export interface HistoryChoices {
  workflowId: number;
  /** Only "custom" uses the dates. All other periods end on the present day. */
  period: DateRange;
  searchText: string | null;
  page: number;
  pageSize: number;
}

const STORAGE_KEYS: Record<keyof HistoryChoices, string> = {
  workflowId: 'workflow-history-selected-workflow',
  period: 'workflow-history-date-range',
  searchText: 'workflow-history-search-term',
  page: 'workflow-history-page-number',
  pageSize: 'workflow-history-page-size',
};

const FIRST_CHOICES: HistoryChoices = {
  workflowId: ALL_WORKFLOWS,
  period: { customStringSelect: 'last_week' },
  searchText: null,
  page: 1,
  pageSize: 10,
};

/** No run is older than this. */
const FIRST_DAY = '2023-8-10';

/** The chosen workflow. If it has been deleted since, all workflows are shown. */
export function chosenWorkflow(
  { workflowId }: HistoryChoices,
  workflows: readonly Pick<Workflow, 'id'>[],
): number {
  return workflows.some(({ id }) => id === workflowId) ? workflowId : ALL_WORKFLOWS;
}

export function runsWishOf(
  choices: HistoryChoices,
  workflows: readonly Pick<Workflow, 'id'>[],
  properties: readonly InZone[] = [],
): RunsWish {
  const { period, page, pageSize, searchText } = choices;
  const workflowId = chosenWorkflow(choices, workflows);
  const { from, until } = rollingPeriod(period, properties);
  return {
    workflowIds: workflowId === ALL_WORKFLOWS ? workflows.map(({ id }) => id) : [workflowId],
    startDate: from ?? FIRST_DAY,
    endDate: until ?? latestToday([{}, ...properties]),
    page,
    pageSize,
    searchText,
  };
}

/** The choices, which the device keeps from visit to visit. Create one for each page, where `inject()` works. */
export class StoredHistoryChoices {
  private readonly storage = inject(VeskStorage);
  private readonly choices = signal<HistoryChoices | undefined>(undefined);

  /** Undefined until the choices are read from the device. */
  readonly current = this.choices.asReadonly();

  constructor() {
    void this.restore();
  }

  /** Saves the change, and turns to the first page unless it names another. */
  change(change: Partial<HistoryChoices>): void {
    const changed = { page: 1, ...change };
    this.choices.update((choices) => choices && { ...choices, ...changed });
    for (const [name, value] of Object.entries(changed)) {
      void this.storage.save(STORAGE_KEYS[name as keyof HistoryChoices], value);
    }
  }

  private async restore(): Promise<void> {
    const choices: HistoryChoices = { ...FIRST_CHOICES };
    const reads = Object.entries(STORAGE_KEYS).map(async ([name, key]) => {
      const value = await this.storage.retrieve(key);
      if (value !== null) Object.assign(choices, { [name]: value });
    });
    // If the device cannot be read, the history starts without choices.
    await Promise.allSettled(reads);
    this.choices.set(choices);
  }
}
