import type { SelectItem } from '~/models/select-item';
import { KINDS } from '../connections/kinds';
import type { IntegrationFormat, IntegrationSrcType } from '../shared/reservation-source';
import { type SignIn, VENDORS } from '../vendors';

const DIRECT: IntegrationFormat[] = ['api', 'notification', 'locks'];
const OF_PROPERTIES: IntegrationFormat[] = ['icalendar', 'notification', 'zapier'];

const formatsOf = (entry: IntegrationSrcType) => entry.formats ?? [entry.format];

export function supportsDirectIntegration(entry: IntegrationSrcType): boolean {
  return formatsOf(entry).some((format) => DIRECT.includes(format));
}

/**
 * The ways to connect an entry of the catalogue. Group managers are offered those that serve single properties, but no
 * rental system's account and no lock.
 */
export function getIntegrationOptionItems(
  entry: IntegrationSrcType,
  isAdmin: boolean,
): SelectItem<IntegrationFormat>[] {
  const formats = formatsOf(entry).filter((format) => isAdmin || OF_PROPERTIES.includes(format));
  return [...new Set(formats)].map((value) => ({ value, viewValue: KINDS[value]?.label ?? value }));
}

/** The best way to connect the entry. */
export function firstOption(entry: IntegrationSrcType): IntegrationFormat {
  const formats = formatsOf(entry);
  const direct = entry.name === 'Slack' ? 'notification' : DIRECT.find((format) => formats.includes(format));
  return direct ?? (formats.includes('icalendar') ? 'icalendar' : (formats[0] ?? entry.format));
}

/** The vendor's sign-in page, if it replaces the form's fields. The lock can only be connected in this way. */
export function signInFor({ name }: IntegrationSrcType, option: IntegrationFormat): SignIn | undefined {
  const signIn = VENDORS[name]?.signIn;
  return option === 'api' || signIn?.key === 'remotelock' ? signIn : undefined;
}

/** Whether the form can create a source for the entry. If not, the concierge is asked. */
export function makesSource(entry: IntegrationSrcType, option: IntegrationFormat): boolean {
  return option === 'api'
    ? supportsDirectIntegration(entry)
    : option === 'icalendar' || option === 'concierge_integration';
}
