import {
  prepareToSaveDays,
  scheduleAssuranceDataFormat,
  scheduleAssuranceFormat,
  scheduleAssuranceOfState,
  scheduleAssuranceTypes,
} from './reschedule-bodies';

const BOTH = 'any_homekeeper_customized_times';
const SUBSTITUTES = 'any_homekeeper_same_cleaning';
const TIMES = 'preferred_homekeeper_customized_times';

const friday = { week_day: 4, start_time: '08:00', end_time: '14:00' };
const days = [{ times: friday }];

it.each([
  [true, true, 'active', BOTH],
  [true, false, 'active', SUBSTITUTES],
  [false, true, 'active', TIMES],
  [false, false, 'inactive', undefined],
])(
  'with substitutes: %s and backup times: %s, the state is "%s" and the settings are %s',
  (homekeeperSubstitutes, backupTimes, state, cleaning) => {
    const body = scheduleAssuranceDataFormat(days, { homekeeperSubstitutes, backupTimes });
    expect([body.state, body.cleaning]).toEqual([state, cleaning]);
    expect(body.times.map(({ end_time }) => end_time).join()).toBe(
      '00:00,00:00,00:00,00:00,14:00,00:00,00:00',
    );
    expect(scheduleAssuranceTypes(body)).toEqual({ homekeeperSubstitutes, backupTimes });
  },
);

it.each([
  ['active', TIMES, BOTH],
  ['active', BOTH, BOTH],
  ['active', null, SUBSTITUTES],
  ['inactive', BOTH, undefined],
] as const)('the state "%s" turns the settings %s into %s', (state, before, cleaning) => {
  const body = scheduleAssuranceOfState(state, { cleaning: before, times: [friday] });
  expect(body).toEqual({ state, plan: 'change_plan', cleaning, times: [friday] });
});

it.each([
  ['inactive', 'allow', false, SUBSTITUTES],
  ['active', 'notAllow', true, SUBSTITUTES],
  ['active', 'notAllow', false, TIMES],
  ['active', 'allow', false, BOTH],
  ['inactive', 'notAllow', true, undefined],
] as const)(
  'the state "%s" and the choice "%s", with several days: %s, give the settings %s',
  (state, allow, oneMoreDays, cleaning) => {
    const body = scheduleAssuranceFormat(days, state, allow, { oneMoreDays });
    expect(body).toEqual({ state: 'active', plan: 'change_plan', cleaning, times: [friday] });
  },
);

it('saves the rows that are switched on and have both times', () => {
  const row = {
    weekDay: 4,
    status: true,
    workTimeBegin: { beginFormated: '08:00' },
    workTimeEnd: { endFormated: '14:00' },
  };
  const rows = [{ ...row, status: false }, row, { ...row, workTimeEnd: null }];
  expect(prepareToSaveDays(rows)).toEqual([{ ...row, times: friday }]);
});
