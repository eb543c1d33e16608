import { describe, expect, it } from 'vitest';
import { usesList } from './job-rows';

describe('usesList', () => {
  const list = { id: 1, title: 'Turnover' };
  const lists = [list, { id: 2, title: 'Turnover' }];

  it.each([
    ['this list under an older title', { task_list: { id: 1, title: 'Old' } }, true],
    ['another list of the same title', { task_list: { id: 2, title: 'Turnover' } }, false],
    ['a copy that is none of the lists', { address_task_list: { id: 9, title: 'Turnover' } }, true],
    ['a copy of another list', { task_list: { id: 9, title: 'Office' } }, false],
    ['no list', {}, false],
  ])('a job with %s', (_name, job, expected) => {
    expect(usesList(job, list, lists)).toBe(expected);
  });
});
