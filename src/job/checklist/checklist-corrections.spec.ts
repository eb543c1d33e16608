import { TestBed } from '@angular/core/testing';
import { ToDosProvider, type ToDoAnswer } from '~/checklists/shared/to-dos-provider';
import { QueryClient } from '~/core/data/query-client';
import { HttpClientService } from '~/core/http/http-client-service';
import type { JobToDo, ToDoOption } from '~/models/job-to-do-room';
import { ChecklistCorrections } from './checklist-corrections';

it('saves an entry with the mark that was pressed a moment before', async () => {
  const put = vi.fn((_path: string, _body: { to_dos: ToDoAnswer[] }) => Promise.resolve());
  TestBed.configureTestingModule({ providers: [{ provide: HttpClientService, useValue: { put } }] });
  const option = { id: 7, name: 'Text Area' } as ToDoOption;
  const toDo = { id: 5, performance: 'performed', customer_performance: null, options: [option] } as JobToDo;
  const { key } = TestBed.inject(ToDosProvider).getToDosForPastJob(3);
  TestBed.inject(QueryClient).set(key, [{ id: 1, todos: [toDo] }]);
  const corrections = TestBed.runInInjectionContext(() => new ChecklistCorrections(() => 3));

  await Promise.all([
    corrections.toggleTaskPerformance(toDo),
    corrections.saveOptionEdit(toDo, option, 'Two towels'),
  ]);
  expect(put.mock.calls.map(([, { to_dos }]) => to_dos[0]?.performance)).toEqual([
    'not_performed',
    'not_performed',
  ]);
});
