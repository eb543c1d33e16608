import { inject, signal } from '@angular/core';
import { ChecklistSaves } from '~/checklists/shared/checklist-saves';
import { nextMark, shownMark } from '~/checklists/shared/job-to-dos';
import { ToDosProvider, type ToDoAnswer } from '~/checklists/shared/to-dos-provider';
import { QueryClient } from '~/core/data/query-client';
import { UtilService } from '~/core/util/util-service';
import type { JobToDo, JobToDoRoom, ToDoOption } from '~/models/job-to-do-room';

/** The customer's corrections of a job's checklist. Only one field of the whole list is edited at a time. */
export class ChecklistCorrections {
  private readonly toDos = inject(ToDosProvider);
  private readonly saves = inject(ChecklistSaves);
  private readonly queries = inject(QueryClient);
  private readonly util = inject(UtilService);

  private readonly editing = signal<{ toDoId: number; optionId: number } | null>(null);

  constructor(private readonly jobId: () => number) {}

  isEditingOption(toDo: JobToDo, option: ToDoOption): boolean {
    const editing = this.editing();
    return editing?.toDoId === toDo.id && editing.optionId === option.id;
  }

  enterEditMode(toDo: JobToDo, option: ToDoOption): void {
    this.editing.set({ toDoId: toDo.id, optionId: option.id });
  }

  cancelEdit(): void {
    this.editing.set(null);
  }

  async saveOptionEdit(toDo: JobToDo, option: ToDoOption, value: string): Promise<void> {
    const job_task_options = [{ id: option.id, value }];
    // Sends the newest mark along, because the answer replaces the stored mark.
    const isSaved = await this.save(toDo, (now) => ({ performance: shownMark(now), job_task_options }));
    if (isSaved && this.isEditingOption(toDo, option)) this.cancelEdit();
  }

  async toggleTaskPerformance(toDo: JobToDo): Promise<void> {
    const performance = nextMark(toDo);
    await this.save(toDo, () => ({ performance }));
  }

  /** Saves one answer after the other. Each is based on the to-do as the saves before it have left it. */
  private async save(
    toDo: JobToDo,
    answerOf: (now: JobToDo) => Omit<ToDoAnswer, 'task_id'>,
  ): Promise<boolean> {
    const jobId = this.jobId();
    try {
      await this.saves.inTurn(() => {
        const answer = { task_id: toDo.id, ...answerOf(this.storedToDo(toDo.id, jobId) ?? toDo) };
        return this.toDos.updateInputedToDos({ to_dos: [answer] }, jobId);
      });
      this.util.showSuccess('Saved');
      return true;
    } catch {
      this.util.showError('Error saving. Please try again.');
      return false;
    }
  }

  private storedToDo(id: number, jobId: number): JobToDo | undefined {
    const rooms = this.queries.get<JobToDoRoom[]>(this.toDos.getToDosForPastJob(jobId).key);
    return rooms?.flatMap(({ todos }) => todos).find((toDo) => toDo.id === id);
  }
}
