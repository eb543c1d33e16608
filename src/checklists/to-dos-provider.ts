import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { JobToDoRoom, ToDoMark } from '~/models/job-to-do-room';
import type { ToDoList } from '~/models/to-do-list';
import { ScheduleWrites } from '~/schedule/schedule-writes';
import { buildRoomIcons } from './job-to-dos';

/** What the customer says of one to-do of a job. */
export interface ToDoAnswer {
  task_id: number;
  performance: ToDoMark;
  job_task_options?: { id: number; value: string | string[] }[];
}

/** The account's checklists, and the checklist of a job. */
@Injectable({ providedIn: 'root' })
export class ToDosProvider {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly scheduleWrites = inject(ScheduleWrites);

  readonly allLists: QuerySource<ToDoList[]> = {
    key: ['checklists', 'all'],
    fetch: () => this.http.get('api/v1/customer/task-lists?per_page=1000&page=1'),
  };

  /** The rooms of a job, past or under way, with their icons. There are none before the pros start. */
  getToDosForPastJob(jobId: number): QuerySource<JobToDoRoom[]> {
    return {
      key: ['jobs', 'rooms', jobId],
      fetch: async () =>
        buildRoomIcons(await this.http.get<JobToDoRoom[]>(api`api/v1/customer/cleanings/${jobId}/rooms`)),
    };
  }

  /** With null the jobs lose their checklist. */
  async assignListToJob(jobIds: number[], listId: number | null): Promise<void> {
    await this.http.put('api/v1/customer/cleanings/assign-address-task-list-jobs', {
      job_ids: jobIds,
      address_task_list_id: listId,
    });
    this.scheduleWrites.jobsChanged();
  }

  /** The rooms on the screen take the answers at once, without being read again. */
  async updateInputedToDos(payload: { to_dos: ToDoAnswer[] }, jobId: number): Promise<void> {
    await this.http.put(api`api/v1/customer/cleanings/${jobId}/to-dos`, payload);
    const { key } = this.getToDosForPastJob(jobId);
    const rooms = this.queries.get<JobToDoRoom[]>(key);
    if (rooms) this.queries.set(key, withAnswers(rooms, payload.to_dos));
  }
}

function withAnswers(rooms: JobToDoRoom[], answers: ToDoAnswer[]): JobToDoRoom[] {
  return rooms.map((room) => ({
    ...room,
    todos: room.todos.map((toDo) => {
      const answer = answers.find(({ task_id }) => task_id === toDo.id);
      if (!answer) return toDo;
      const options = toDo.options?.map((option) => {
        const value = answer.job_task_options?.find(({ id }) => id === option.id)?.value;
        if (value === undefined) return option;
        return { ...option, customer_value: Array.isArray(value) ? JSON.stringify(value) : value };
      });
      return { ...toDo, customer_performance: answer.performance, options };
    }),
  }));
}
