import { fail } from '../http.ts';
import { addresses, type Address } from '../records/address.ts';
import { limitsOf, minuteOf, type Window } from '../records/booking.ts';
import { proOfTeam } from '../records/pro.ts';
import { services, type Service } from '../records/service.ts';
import { findTeamService, type TeamService } from '../records/team-service.ts';
import { find } from '../resource.ts';
import type { Session } from '../session.ts';
import type { Stored } from '../store.ts';

/** The requested service, and the property. */
export interface Subject {
  property: Stored<Address>;
  service: Service;
  /** The pro from whose own list the service was chosen. */
  homekeeper_id?: number;
  /** The name and rate that a private pro has for the service. */
  offer?: TeamService;
}

const unknownService = (): never => fail(422, 'This service does not exist.');

/** In a pro's own list, a key begins with the team's id and a full stop. */
export const requestedService = (key: string): Service =>
  services.find((service) => service.key === key.replace(/^\d+\./, '')) ?? unknownService();

export function requestedSubject(session: Session, address_id: number | string, key: string): Subject {
  const { store, account } = session;
  const property = find(session, addresses, address_id);
  const service = requestedService(key);
  if (key === service.key) return { property, service };
  const offer = findTeamService(store, account.id, { address_id: property.id, key });
  if (offer) return { property, service, homekeeper_id: offer.homekeeper_id, offer };
  const pro = proOfTeam(store, account.id, parseInt(key));
  return pro && !pro.is_private ? { property, service, homekeeper_id: pro.id } : unknownService();
}

export function spanOf(window: Window): [from: number, to: number] {
  const [from, until] = limitsOf(window);
  return [minuteOf(from), minuteOf(until)];
}
