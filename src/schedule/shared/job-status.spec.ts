import { getJobStatusData } from './job-status';

it.each([
  [null, null, undefined, 'requested', 'assets/img/briefcase-question.svg'],
  ['substitute_requested', 'Ann Lee', undefined, 'requested', 'assets/icon/searching.svg'],
  ['homekeeper_cancelled', 'Ann Lee', undefined, 'pro cancelled', 'assets/img/canceled.svg'],
  ['arrived_at_home', 'Ann May Lee', undefined, 'in progress', 'AL'],
  ['checked_in', 'Ann', undefined, 'scheduled', 'AA'],
  ['on_the_way', 'Ann ', undefined, 'on the way', 'A'],
  ['on_the_way', null, undefined, 'scheduled', undefined],
  ['paused', null, undefined, 'scheduled', undefined],
  ['paused', 'Ann Lee', undefined, undefined, undefined],
  ['request_failed', 'Ann Lee', { name: 'Bo Day', status: 'accepted_by_both' }, 'scheduled', 'BD'],
  [null, null, { status: 'accepted_by_customer' }, 'pending', 'BA'],
  ['scheduled', 'Ann Lee', { name: 'Bo Day', status: 'offered' }, 'scheduled', 'AL'],
])('a job that is %s with %s (proposed: %o) reads "%s"', (progress, pro, proposed, name, mark) => {
  const badge = getJobStatusData([{ homekeeper: { name: pro } }], progress, {
    potential_homekeeper: proposed,
  });
  expect([badge?.name, badge?.initials ?? badge?.icon]).toEqual([name, mark]);
});
