import { effect, inject, untracked } from '@angular/core';
import { nameOf } from '~/core/format/name-of';
import { translate } from '~/core/translation/translation-service';
import type { Pro } from '~/models/pro';
import { categoryName } from '~/models/service-category';
import { ProsService } from '~/pros/shared/pros-service';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import type { CategoryChoices } from './category-choices';

/** The names of the chosen list's service and property, for sentences about adding a pro. */
export function listNames(choices: CategoryChoices) {
  const [category, property] = [choices.category(), choices.property()];
  const service = category ? translate(categoryName(category)) : '';
  return {
    service,
    kind: service.toLowerCase(),
    property: property?.address_name || property?.address1 || '',
  };
}

/** Whenever a chosen pro is not on the list, asks whether to add them. Call it where `inject()` works. */
export function offerToAddUnlistedPros(choices: CategoryChoices): void {
  const [pros, confirmService] = [inject(ProsService), inject(ConfirmService)];
  let isAsking = false;

  async function showAddCurrentProModal(pro: Pro, addressId: number, service_type_id: number) {
    const names = { ...listNames(choices), pro: nameOf(pro) };
    isAsking = true;
    try {
      await confirmService.confirm({
        title: translate('Add {pro} to {service} Workflow?', names),
        body: translate(
          '{pro} is not added to your {kind} workflow at {property}. Would you like to add them?',
          names,
        ),
        backText: 'No',
        confirmText: 'Add Pro',
        confirmAction: async () => {
          await pros.addExistingPros({ service_type_id, homekeeper_ids: [pro.id] }, addressId);
          await choices.pros.refetch();
        },
      });
    } finally {
      isAsking = false;
    }
    if (choices.unlistedPro()) choices.selectPro(choices.defaultPro());
  }

  effect(() => {
    const [pro, list] = [choices.unlistedPro(), choices.list()];
    if (!pro || !list || choices.pros.fetching() || isAsking) return;
    untracked(() => {
      choices.choose({});
      void showAddCurrentProModal(pro, list.addressId, list.categoryId);
    });
  });
}
