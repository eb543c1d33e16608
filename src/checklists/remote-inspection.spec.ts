import type { ToDoCard } from '~/models/to-do-card';
import { getVideoInspectionSettings, inspectionChoices, inspectionState } from './remote-inspection';

describe('remote inspection', () => {
  it.each([
    ['photo', 'photos', 'before_and_after'],
    ['video', 'videos', 'before_and_after'],
    ['before_video_only', 'videos', 'before'],
    ['after_photo_only', 'photos', 'after'],
  ] as const)('%s is %s %s, both ways', (state, media, time) => {
    expect(inspectionChoices(state)).toEqual({ media, time });
    expect(inspectionState({ media, time })).toBe(state);
  });

  it('takes a state of older lists for photos before and after the job', () =>
    expect(inspectionChoices('active')).toEqual({ media: 'photos', time: 'before_and_after' }));

  it.each<[string[], string | null]>([
    [['cleaning', 'take_before_photo'], null],
    [['take_after_video'], 'After Videos'],
    [['take_after_video', 'take_before_video'], 'Before & After Videos'],
  ])('the to-dos %j ask for %s', (types, videos) => {
    const cards = types.map((task_type) => ({ tasks: [{ task_type }] }) as ToDoCard);
    expect(getVideoInspectionSettings(cards)).toBe(videos);
  });
});
