import type { GuestReservationSourceType, IntegrationFormat, IntegrationSrcType } from './reservation-source';

export const ALL_INTEGRATIONS = 'All Integrations';

// Not translated: names.
const POPULAR = ['Airbnb', 'Slack', 'Hostaway', 'Guesty'];

/** The channels for notifications, which are not in the back end's catalogue. */
const OWN_ENTRIES: GuestReservationSourceType[] = [
  {
    id: 0,
    name: 'Webhook',
    format: 'notification',
    logo_url: 'assets/img/integration-images/webhook.svg',
    short_description: 'Add a webhook to get notified in your application.',
  },
  {
    id: 0,
    name: 'Slack',
    format: 'notification',
    logo_url: 'assets/img/integration-images/slack.svg',
    short_description: 'Integrate with Slack so your team can communicate the way you want.',
    long_description: 'Add a Slack webhook to get notified on Slack.',
  },
];

/** Merges the entries of the same name, in the order in which the names first appear. Files to import are left out. */
export function mergeByName(all: readonly GuestReservationSourceType[]): IntegrationSrcType[] {
  const types = all.filter(({ format }) => format !== 'csv');
  const firsts = types.filter((type, index) => types.findIndex(({ name }) => name === type.name) === index);
  return firsts.map((first) => {
    const integrations = types.filter(({ name }) => name === first.name);
    const active_details = integrations.flatMap((type) => type.active_details ?? []);
    return {
      ...first,
      formats: integrations.map(({ format }) => format),
      integrations,
      active_details,
      discount: active_details.find(({ key }) => key === 'discount')?.value,
    };
  });
}

export function rearrangePopularItems(entries: readonly IntegrationSrcType[]): IntegrationSrcType[] {
  const rank = ({ name }: IntegrationSrcType) =>
    POPULAR.includes(name) ? POPULAR.indexOf(name) : POPULAR.length;
  return entries.toSorted((a, b) => rank(a) - rank(b));
}

export function getAllIntegrations(types: readonly GuestReservationSourceType[]): {
  featured: IntegrationSrcType[];
  others: IntegrationSrcType[];
} {
  const entries = mergeByName([...types, ...OWN_ENTRIES]);
  const featured = entries.filter((entry) => entry.active_details?.some(({ key }) => key === 'featured'));
  return { featured, others: rearrangePopularItems(entries.filter((entry) => !featured.includes(entry))) };
}

export function categoriesOf(entries: readonly IntegrationSrcType[]): string[] {
  const details = entries.flatMap((entry) => entry.active_details ?? []);
  return [
    ...new Set([
      ALL_INTEGRATIONS,
      ...details.filter(({ key }) => key === 'category').map(({ value }) => value),
    ]),
  ];
}

export function inCategory(entry: IntegrationSrcType, category: string): boolean {
  return category === ALL_INTEGRATIONS || !!entry.active_details?.some(({ value }) => value === category);
}

/** A search of fewer than two letters finds everything. */
export function isFoundBy(search: string, ...names: (string | null)[]): boolean {
  const text = search.trim().toLowerCase();
  return text.length < 2 || names.some((name) => name?.toLowerCase().includes(text));
}

export function findSourceType(
  types: readonly GuestReservationSourceType[],
  name: string,
  format: IntegrationFormat,
): GuestReservationSourceType | undefined {
  return types.findLast((type) => type.name === name && type.format === format);
}
