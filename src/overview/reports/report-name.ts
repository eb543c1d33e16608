import { OVERVIEW } from './dashboard-report';

/** A report of this name would vanish from every list. */
export function refuseReservedName(name: string): void {
  if (name === OVERVIEW) throw new Error('The name "Overview" is reserved. Please choose another one.');
}
