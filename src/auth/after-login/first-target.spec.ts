import { firstTarget, type SignedInAccount, type Target } from './first-target';

const has = (...ids: number[]) => ({ propertyIds: async () => ids });
const booking = { bookingTarget: async () => ({ page: 'job/5/9' }) };
const credit = { employeeTarget: async () => ({ page: 'get-started' }) };
const broken = () => Promise.reject(new Error('No answer'));
const without = (page: string) => ({ page, data: { hasNoAddresses: true } });

const account = (facts: Partial<SignedInAccount>): SignedInAccount => ({
  type: 'regular',
  isMember: false,
  employeeTarget: async () => null,
  bookingTarget: null,
  makeCurrent: () => undefined,
  ...has(5),
  ...facts,
});

it.each<[Partial<SignedInAccount>, Target, number?]>([
  [{ type: 'employer', isMember: true, ...booking }, { page: 'employer-dashboard/employer-dashboard' }],
  [{ isMember: true, ...credit, ...booking }, { page: 'overview' }],
  [{ ...credit, ...booking }, { page: 'get-started' }],
  [{ employeeTarget: broken }, { page: 'schedule' }, 5],
  [{ type: 'rental', ...has(), ...booking }, without('overview')],
  [{ type: 'company', ...has() }, without('add-first-property/company')],
  [{ type: 'realtor', ...has() }, without('add-first-property/normal')],
  [booking, { page: 'job/5/9' }],
  [{ type: 'rental' }, { page: 'overview' }, 5],
  [has(7, 5), { page: 'overview' }, 7],
])('leads %j to %j', async (facts, target, current?) => {
  let madeCurrent: number | undefined;
  expect(await firstTarget(account({ ...facts, makeCurrent: (id) => (madeCurrent = id) }))).toEqual(target);
  expect(madeCurrent).toBe(current);
});

it('does not treat an account as empty if its properties could not be read', async () => {
  await expect(firstTarget(account({ propertyIds: broken }))).rejects.toThrow('No answer');
});
