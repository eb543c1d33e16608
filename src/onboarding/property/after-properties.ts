import { inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import { type PropertyStepParams, stepHost } from '../shared/steps/step-host';

const ADDED = 'Properties added successfully';

/**
 * Opens the page after a step that has added properties: the step that waited for a property, or the goals. Call it
 * where `inject()` works:
 *
 *     private readonly goOn = afterProperties();
 *     await this.goOn();
 */
export function afterProperties(): () => Promise<void> {
  const host = stepHost();
  const waiting =
    inject(PageParams).get<PropertyStepParams['redirectAfterProperty']>('redirectAfterProperty');
  const client = inject(ClientService);
  const util = inject(UtilService);
  return async () => {
    if (!waiting) return host.finish(null, ADDED);
    // Reads the properties: without one, the waiting step can't begin.
    await client.getAddresses();
    await host.goOn(waiting);
    util.showSuccess(ADDED);
  };
}
