import { FormControl, FormGroup, Validators } from '@angular/forms';
import { DateTime } from 'luxon';
import { CustomValidators } from '~/core/forms/custom-validators';
import type { IssueReport, IssueStatus, IssueUrgency } from '~/models/issue-report';
import type { PickedDay } from '../picked-day';
import type { TaskFields } from '../shared/task-writes';

const required = { nonNullable: true, validators: Validators.required } as const;

export function taskForm() {
  return new FormGroup({
    title: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, CustomValidators.notBlank],
    }),
    description: new FormControl('', { nonNullable: true }),
    urgency: new FormControl<IssueUrgency>('normal', required),
    address_id: new FormControl<number | null>(null, Validators.required),
    status: new FormControl<IssueStatus>('reported', required),
    issue_report_type_id: new FormControl<number | null>(null, Validators.required),
    due_date: new FormControl<PickedDay>(null),
  });
}

export type TaskForm = ReturnType<typeof taskForm>;
export type FormFields = Partial<Omit<TaskFields, 'assigned_to_concierge'>>;
export type FieldName = keyof FormFields;

/** The form's fields, as they are sent. */
export function enteredFields(form: TaskForm): FormFields {
  const { address_id, issue_report_type_id, due_date, ...texts } = form.getRawValue();
  return {
    ...texts,
    address_id: address_id ?? undefined,
    issue_report_type_id: issue_report_type_id ?? undefined,
    due_date: due_date instanceof Date ? DateTime.fromJSDate(due_date).toISODate() : due_date || null,
  };
}

/** Like `enteredFields`, for a stored task. */
export function storedFields(task: IssueReport): FormFields {
  const { urgency, status, due_date } = task;
  return {
    title: task.title ?? '',
    description: task.description ?? '',
    urgency,
    address_id: task.address_id ?? undefined,
    status,
    issue_report_type_id: task.issue_report_type?.id,
    due_date: due_date || null,
  };
}
