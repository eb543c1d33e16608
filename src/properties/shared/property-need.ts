import { inject, Injectable } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { errorMessage } from '~/core/http/api-error';
import { PageFinder } from '~/core/navigation/page-finder';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';

/** The message for group managers without a property. */
export const NOT_GIVEN = 'No property has been given to you yet. {name} can add one to your group.';

/**
 * For a press that leads nowhere without a property. Says what a property is needed for, or tells group managers, who
 * can't add one, who can give them one:
 *
 *     if (!properties.length) void this.propertyNeed.tell('Please add a property to add an item');
 */
@Injectable({ providedIn: 'root' })
export class PropertyNeed {
  private readonly client = inject(ClientService);
  private readonly pages = inject(PageFinder);
  private readonly util = inject(UtilService);

  async tell(text: string, duration?: number): Promise<void> {
    this.util.showError(this.pages.offers('add-property') ? text : await this.whoGivesOne(), duration);
  }

  private whoGivesOne(): Promise<string> {
    return this.client
      .getMe()
      .then((me) => translate(NOT_GIVEN, { name: me.customer_account.name }), errorMessage);
  }
}
