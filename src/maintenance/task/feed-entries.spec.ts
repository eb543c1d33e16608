import type { IssueReport, IssueReportActivity } from '~/models/issue-report';
import { type Names, parseActivities } from './feed-entries';

const names: Names = {
  property: (id) => ({ 1: 'Loft', 2: 'Cottage' })[id],
  type: () => undefined,
  Booking: () => undefined,
  RoomObject: () => 'Fridge <i>',
  CustomerMember: () => undefined,
};
const ann = { id: 3, first_name: 'Ann', last_name: 'Lee' };

function entryOf(activity: Partial<IssueReportActivity>, viewer = ann.id) {
  const created_at = new Date().toISOString();
  const activities = [{ id: 1, activity_type: 'update', by_user: ann, created_at, ...activity }];
  const task = { reporter_id: ann.id, issue_report_photos: [{ id: 7, photo_url: '/a.png' }], activities };
  return parseActivities(task as IssueReport, names, viewer)[0];
}

const change = (old_params: Record<string, unknown>, new_params: Record<string, unknown>) => ({
  data: { old_params, new_params },
});
const link = (activity_type: string, attachable_type: string) => ({
  activity_type,
  data: { attachable_type, attachable_id: 7 },
});

describe('the feed of a task', () => {
  it.each<[Partial<IssueReportActivity>, string]>([
    [
      change({ status: 'reported' }, { status: 'in_progress' }),
      '*Ann Lee* updated field *Status* from *New* to *Doing*',
    ],
    [
      change({ title: 'Leak', address_id: 1 }, { title: '', address_id: 2 }),
      '*Ann Lee* cleared field *Title*, *Ann Lee* updated field *Address* from *Loft* to *Cottage*',
    ],
    [change({ due_date: null }, { due_date: '2099-03-01' }), '*Ann Lee* updated field *Due Date* to *Mar 1*'],
    [change({ title: null }, { title: '<img>' }), '*Ann Lee* updated field *Title* to *&lt;img&gt;*'],
    [
      { ...change({ archived_at: '2099-01-01' }, { archived_at: null }), created_at: '2099-03-01T14:05' },
      '*Ann Lee* unarchived the maintenance task at *Mar 1 2:05pm*',
    ],
    [
      change({ urgency: 'low' }, { urgency: 'high' }),
      '*Ann Lee* updated field *Urgency* from *low* to *high*',
    ],
    [link('create_attachment', 'Booking'), '*Ann Lee* added a job'],
    [link('delete_attachment', 'RoomObject'), '*Ann Lee* removed asset *Fridge &lt;i&gt;*'],
    [link('create_attachment', 'constructor'), '*Ann Lee* added an attachment'],
    [{ activity_type: 'comment', data: { content: '<b>hi' } }, '&lt;b&gt;hi'],
    [
      { activity_type: 'create_file', by_user: null, description: 'Rosa uploaded a photo' },
      'Rosa uploaded a photo',
    ],
  ])('describes %j', (activity, text) => {
    expect(entryOf(activity)?.description.replaceAll(/<\/?b>/g, '*')).toBe(text);
  });

  it('shows a photo for an upload, not for a link to a record with the same id', () => {
    expect(entryOf({ activity_type: 'create_file', data: { file_id: 7 } })?.photo).toBe('/a.png');
    expect(entryOf(link('create_attachment', 'Booking'))?.photo).toBeUndefined();
  });

  it('lets only the reporter of the task delete comments, and only their own', () => {
    const mayDelete = (author: number, viewer: number) =>
      entryOf({ activity_type: 'comment', by_user: { ...ann, id: author } }, viewer)?.mayDelete;
    expect([mayDelete(3, 3), mayDelete(3, 4), mayDelete(4, 4)]).toEqual([true, false, false]);
  });

  it('says for a day how long ago an entry was made, then shows the date', () => {
    const timeOf = (seconds: number) =>
      entryOf({ created_at: new Date(Date.now() - seconds * 1000).toISOString() });
    expect([-60, 90, 3 * 3600].map((age) => timeOf(age)?.time)).toEqual([
      'just now',
      '1 minute ago',
      '3 hours ago',
    ]);
    expect(timeOf(26 * 3600)).toMatchObject({
      time: expect.stringMatching(/^\w{3} \d/) as string,
      tooltip: null,
    });
  });
});
