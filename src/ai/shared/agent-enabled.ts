import { computed, inject, type Signal } from '@angular/core';
import { query } from '~/core/data/query';
import { Viewer } from '~/core/session/viewer';
import { AgentsProvider } from './agents-provider';

/** Whether this agent is switched on, for its button on a page. Only rentals have agents. Call it where `inject()` works. */
export function agentEnabled(agentKey: string): Signal<boolean> {
  const agents = inject(AgentsProvider);
  const viewer = inject(Viewer);
  const settings = query(() => (viewer.isRental() ? agents.settings : null));
  return computed(() => !!settings.data()?.find(({ key }) => key === agentKey)?.user_settings.enabled);
}
