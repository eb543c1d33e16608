import type { JobToDo, ToDoMark, ToDoOption } from '~/models/job-to-do-room';
import { nextMark, photosOf, shownMark, tickedChoices } from './job-to-dos';

describe('the to-dos of a job', () => {
  it.each<[ToDoMark, ToDoMark[]]>([
    [null, ['performed', 'not_performed', null, 'performed']],
    ['performed', ['not_performed', 'performed', 'not_performed', 'performed']],
    ['not_performed', ['performed', 'not_performed', 'performed', 'not_performed']],
  ])("change with every press when the pro's mark is %s", (performance, expected) => {
    const toDo: JobToDo = { id: 1, job_task_id: 1, title: 'Dust', performance, customer_performance: null };
    const shown = expected.map(() => {
      toDo.customer_performance = nextMark(toDo);
      return shownMark(toDo);
    });
    expect(shown).toEqual(expected);
  });

  const field = (values: Partial<ToDoOption>): ToDoOption => ({ id: 1, name: '', ...values });

  it.each<[Partial<ToDoOption>, string[]]>([
    [{ value: 'a, c' }, ['a', 'c']],
    [{ json_value: ['a, b', 'c'] }, ['a, b', 'c']],
    [{ value: 'a', customer_value: 'b' }, ['b']],
    [{ value: 'a', customer_value: '' }, ['']],
  ])('tick the choices of %j', (values, ticked) => expect(tickedChoices(field(values))).toEqual(ticked));

  it.each<[Partial<ToDoOption>, string[]]>([
    [{}, []],
    [{ json_value: '/a' }, ['/a']],
    [{ value: '/a', json_value: ['/b', '/c'] }, ['/a', '/b', '/c']],
    [{ json_value: ['/b'], customer_value: '["/d"]' }, ['/d']],
    [{ json_value: ['/b'], customer_value: 'no list' }, ['/b']],
  ])('show the photos of %j', (values, photos) => expect(photosOf(field(values))).toEqual(photos));
});
