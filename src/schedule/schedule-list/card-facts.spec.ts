import type { JobCard } from '~/models/job-card';
import type { Plan } from '~/models/plan';
import { findProRequestCard } from '../shared/pro-request/opened-pro-request';
import { fourWeekAlertCard, jobRequestStatus, listSections } from './card-facts';

const card = (template: JobCard['template'], template_data: object = {}, id = ''): JobCard => ({
  id,
  template,
  template_data,
});
const stay = (check_out_date = '') => card('guest_reservations', { check_out_date });
const request = (id: number) =>
  card(
    'pending_availability_request',
    { availability_request: { id } },
    `pending_availability_request-${id}`,
  );

describe("a property's cards", () => {
  it.each<[string, JobCard[], string[], string[]]>([
    ['nothing', [], [], ['saysNoJobs', 'promotes']],
    ['only stays', [stay()], [], ['hasReservations', 'hasOnlyReservations', 'saysNoJobs']],
    ['only requests to a pro', [request(1)], [], ['hasOnlyCrafRequests']],
    ['a weekly plan without jobs', [], ['every_week'], ['saysPlanGoesOn']],
    ['a single job that is over', [], ['once'], ['saysNoJobs', 'promotes']],
    ['two job requests', [card('job_request'), card('job_request')], ['once'], ['twoCoops', 'offersAddJob']],
  ])('call for their sections: %s', (_, cards, frequencies, expected) => {
    const sections = listSections(
      cards,
      frequencies.map((plan_frequency) => ({ plan_frequency }) as Plan),
    );
    expect(Object.entries(sections).flatMap(([name, value]) => (value === true ? name : []))).toEqual(
      expected,
    );
  });

  it('give the four-week alert to the first stay that ends in 28 days or later', () => {
    const stays = ['2025-03-28', '2025-03-29', '2025-04-02'].map(stay);
    expect(fourWeekAlertCard(stays, '2025-03-01')).toBe(stays[1]);
  });

  it('show a search as failed once everybody has declined', () => {
    const after = (...texts: string[]) =>
      jobRequestStatus(
        card('job_request', {
          job_request_status: 'pending',
          notification_history: texts.map((text) => ({ text })),
        }),
      );
    expect(after('All pros on your priority list have declined.', 'Ann declined')).toBe('failed');
    expect(after('Bo contacted', 'All pros on your priority list have declined.')).toBe('pending');
  });

  it('do not confuse request 312 with request 12', () => {
    const cards = [request(312), card('cleaning', {}, 'cleaning-12'), request(12)];
    expect(findProRequestCard(cards, 12)).toBe(cards[2]);
  });
});
