import { ontoStored } from './onto-stored';

it("puts the person's own changes onto what others have stored meanwhile", () => {
  const opened = { on: true, global: { text: 'Tidy', blocked: ['pay'] }, daily: { hour: 9 } };
  const own = { ...opened, global: { text: 'Mine', blocked: ['pay'] } };
  const stored = { on: false, global: { text: 'Theirs', blocked: [] }, weekly: { day: 1 } };
  expect(ontoStored<object>(stored, opened, own)).toEqual({
    on: false,
    global: { text: 'Mine', blocked: [] },
    daily: { hour: 9 },
    weekly: { day: 1 },
  });
});
