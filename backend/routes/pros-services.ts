/*
 * Lists the services that pros offer at the customer's properties, and changes the name, price and
 * autopay limit of several at once. Rows of pros on the customer's lists come from `offeredRows`,
 * and `marketplaceRows` adds others on request. Both kinds pass through `shown`, which builds the
 * answer, the related records and the category filter.
 */
import { z } from 'zod';
import type { TeamAddressService } from '../../src/booking/shared/service-option.ts';
import type { ProServiceSetting } from '../../src/pros/shared/pro-records.ts';
import { marketplaceRows, type Terms } from '../booking/offers.ts';
import { body, given, id, type App, requiredName } from '../http.ts';
import { flag, listOf, query } from '../query.ts';
import { plansAt } from '../records/plan.ts';
import { isInUse, proPriorities, type ProPriority } from '../records/pro-priority.ts';
import { proposals } from '../records/proposal.ts';
import { findService } from '../records/service.ts';
import { teamServices, type TeamService } from '../records/team-service.ts';
import { find, sendList, type Shown } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';
import type { Stored } from '../store.ts';

const cents = given(z.number().int().min(0, 'An amount cannot be negative.'));
/**
 * The same name, price and limit go to every row in `ids`.
 */
const batch = z.object({
  ids: z.array(id),
  name: given(requiredName('Please enter a name.')),
  price: cents,
  auto_pay_limit: cents,
});

const listQuery = z.object({
  'filters[only_private_homekeepers]': flag.optional(),
  'filters[homekeeper_ids]': listOf(id).optional(),
  'filters[address_ids]': listOf(id).optional(),
});

type Row = Omit<TeamAddressService, 'service_category' | 'plan' | 'proposal'> & ProServiceSetting;

/**
 * Terms are spread last, so they win over the fields from `showRow`. A row without terms spreads
 * undefined, which adds nothing. The category filter compares texts, hence the `String` call.
 */
const shown: Shown<TeamService & { terms?: Terms }> = {
  view: (row): Row => ({ ...showRow(row), ...row.terms }),
  includes: {
    service_category: (row): TeamAddressService['service_category'] =>
      findService(row.service_type_key).category,
    plan: planOf,
    proposal: proposalOf,
  },
  filters: { service_category_ids: (row, ids) => ids.includes(String(row.service_type_id)) },
};

const path = '/api/v1/customer/team-address-services';

export default function (app: App): void {
  app.get(path, (c) => {
    const session = signedIn(c);
    const wish = query(c, listQuery);
    const [proIds, properties] = [wish['filters[homekeeper_ids]'], wish['filters[address_ids]']];
    // A filter that was not sent yields undefined and lets every row pass. An empty array would
    // let none pass.
    const own = offeredRows(session).filter(
      (row) =>
        (proIds?.includes(row.homekeeper_id) ?? true) && (properties?.includes(row.address_id) ?? true),
    );
    // Pros of the platform are only listed if the request names pros and properties.
    const asksForThem = proIds && properties && !wish['filters[only_private_homekeepers]'];
    return sendList(
      c,
      session,
      [...own, ...(asksForThem ? marketplaceRows(session, proIds, properties) : [])],
      shown,
    );
  });

  app.post(`${path}/batch-update`, async (c) => {
    const session = signedIn(c);
    const { ids, ...change } = await body(c, batch);
    // Either all rows get the change or none does, even if a later id fails.
    session.store.transaction(() => {
      for (const row of ids) {
        session.store.update(teamServices, session.account.id, find(session, teamServices, row).id, change);
      }
    });
    return c.json({});
  });
}

/** The rows of pros who are neither blocked nor off the list. */
function offeredRows(session: Session): Stored<TeamService>[] {
  // Places and services share these three fields, so one key can match them: pro 7 at property 12
  // for service type 1 gives "12:1:7" on both sides. A pro on the list for another service type
  // does not match. A slot ends in "null" and so matches no pro.
  const placeName = (entry: ProPriority | TeamService) =>
    `${entry.address_id}:${entry.service_type_id}:${entry.homekeeper_id}`;
  const places = new Set(session.list(proPriorities).filter(isInUse).map(placeName));
  return session.list(teamServices).filter((row) => places.has(placeName(row)));
}

function showRow({
  id,
  key,
  address_id,
  name,
  price,
  auto_pay_limit,
  service_type_key,
}: Stored<TeamService>): Row {
  // The null check must come first, because null and 0 are both falsy: null gives `price_later`, 0
  // gives `free` and 5000 gives `flat_rate`. With no range of prices here, the lowest price equals
  // the base price.
  return {
    id,
    key,
    address_id,
    name,
    description: '',
    price,
    billing_type: price === null ? 'price_later' : price ? 'flat_rate' : 'free',
    frequency_options: 'one_time_or_recurring',
    duration_to_block_off: findService(service_type_key).duration_in_minutes,
    is_base_price_allowed_to_book: true,
    prices: { base_price: price, lowest_possible_base_price: price },
    auto_pay_limit,
  };
}

/** Shows the price of the row, not of the proposal, because a booking costs that much. */
function proposalOf({ proposal_id, price }: TeamService, session: Session): TeamAddressService['proposal'] {
  // Without a `proposal_id` the lookup is skipped. The answer is null both then and when no such
  // proposal is found.
  const proposal = proposal_id && session.get(proposals, proposal_id);
  return proposal ? { description: proposal.description, proposable: { client_price: price } } : null;
}

/** The active plan in which the pro does this service at the property. */
function planOf(row: TeamService, session: Session): TeamAddressService['plan'] {
  // Plans are matched by the name of the service, whereas the row holds its key, so the key is
  // translated first. A plan without a team never matches, because its owner is undefined.
  const { name } = findService(row.service_type_key);
  const plan = plansAt(session, row.address_id).find(
    ({ team, service_type }) => team?.owner.id === row.homekeeper_id && service_type === name,
  );
  return plan ? { id: plan.id } : null;
}
