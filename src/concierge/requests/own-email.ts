import { inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { type Query, query } from '~/core/data/query';
import { Viewer } from '~/core/session/viewer';

/** The e-mail address that gets the team's replies. Call it where `inject()` works. */
export function ownEmail(): Query<string> {
  const client = inject(ClientService);
  const viewer = inject(Viewer);
  return query(() => {
    const id = viewer.accountId();
    if (!id) return null;
    return { key: ['customers', id, 'email'], fetch: async () => (await client.getCustomerInfo(id)).email };
  });
}
