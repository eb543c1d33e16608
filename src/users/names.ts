import type { AccountTeam, TeamAddress } from '~/models/account-team';
import type { CustomerMember } from '~/models/customer-member';
import type { SelectItem } from '~/models/select-item';

/** The properties that a user's groups let them see, each name once. */
export function propertyNamesOf({ team_addresses_permissions }: CustomerMember): string[] {
  const properties = team_addresses_permissions?.flatMap(({ addresses }) => addresses) ?? [];
  return [...new Set(properties.map(propertyName))];
}

function propertyName({ address_name, address1, address2, add_state }: TeamAddress): string {
  return address_name || `${[address1, address2].filter(Boolean).join(' ')}, ${add_state}`;
}

/** The groups as options of a choice field. */
export function teamItems(teams: readonly AccountTeam[] = []): SelectItem<number>[] {
  return teams.map(({ id, name }) => ({ value: id, viewValue: name, isName: true }));
}
