import { inject, signal } from '@angular/core';
import { nextMark, shownMark } from '~/checklists/job-to-dos';
import { ToDosProvider, type ToDoAnswer } from '~/checklists/to-dos-provider';
import { UtilService } from '~/core/util/util-service';
import type { JobToDo, ToDoOption } from '~/models/job-to-do-room';

/** The customer's corrections of a job's checklist. Of all its rooms, one field at a time is being edited. */
export class ChecklistCorrections {
  private readonly toDos = inject(ToDosProvider);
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
    const isSaved = await this.save({ task_id: toDo.id, performance: shownMark(toDo), job_task_options });
    if (isSaved && this.isEditingOption(toDo, option)) this.cancelEdit();
  }

  async toggleTaskPerformance(toDo: JobToDo): Promise<void> {
    await this.save({ task_id: toDo.id, performance: nextMark(toDo) });
  }

  private async save(answer: ToDoAnswer): Promise<boolean> {
    try {
      await this.toDos.updateInputedToDos({ to_dos: [answer] }, this.jobId());
      this.util.showSuccess('Saved');
      return true;
    } catch {
      this.util.showError('Error saving. Please try again.');
      return false;
    }
  }
}
