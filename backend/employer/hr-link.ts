import { randomUUID } from 'node:crypto';
import { fail, type BackEnd } from '../http.ts';
import { hrSystems, syncStaff } from '../outside/hr-systems.ts';
import { customerIntegrations, type CustomerIntegration } from '../records/integration.ts';
import { kind, type Store, type Stored } from '../store.ts';

const linkTokens = kind<{ token: string }>('hr-link-token');

export const issueLinkToken = (store: Store, employer: number): string =>
  store.create(linkTokens, employer, { token: randomUUID() }).token;

/** Takes a public token of the application's own widget: the link token, ":" and the key of the chosen system. */
export function linkHrSystem(
  backEnd: BackEnd,
  employer: number,
  publicToken: string,
): Stored<CustomerIntegration> {
  const { store } = backEnd;
  const [token, key = ''] = publicToken.split(':');
  return store.transaction(() => {
    const issued = store.list(linkTokens, employer).find((link) => link.token === token);
    const system = hrSystems.get(key);
    if (!issued || !system) fail(422, 'This link is not valid, or was already used. Please try again.');
    store.remove(linkTokens, employer, issued.id);
    syncStaff(backEnd, employer, system);
    const linked = store
      .list(customerIntegrations, employer)
      .find((link) => link.type === 'hris' && link.integration_data.name === system.name);
    return (
      linked ??
      store.create(customerIntegrations, employer, {
        type: 'hris',
        key: 'merge',
        integration_data: { name: system.name },
      })
    );
  });
}
