import { Component, effect, inject, untracked } from '@angular/core';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { errorMessage, isSignedOut } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { NewProFieldsComponent } from '../shared/new-pro/new-pro-fields-component';
import { contactOf, proContactForm } from '../shared/new-pro/pro-contact-form';
import { pageProperty } from '../shared/page-property';
import { ProsService } from '../shared/pros-service';

/** Changes the contact details of a pro who has not signed up yet. Parameters: `proId`, perhaps `addressId`. */
@Component({
  selector: 'app-edit-pro-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    NewProFieldsComponent,
    PageComponent,
  ],
  templateUrl: './edit-pro-page.html',
})
export class EditProPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly pros = inject(ProsService);
  private readonly util = inject(UtilService);

  private readonly proId = Number(this.params.get('proId'));
  protected readonly start = pageProperty();
  protected readonly pro = query(() => {
    const property = this.start.property();
    return property ? this.pros.detail(this.proId, property.id) : null;
  });

  protected readonly form = proContactForm();
  protected readonly submission = new Submission(this.form, () => this.pro.data()?.homekeeper);

  protected readonly update = this.submission.action(async () => {
    await this.submission.renew(this.pro);
    await this.pros.updateProInfo(this.proId, contactOf(this.form));
    await this.panel.leavePage(this.params, { backPage: `my-pro/${this.proId}` });
  });

  constructor() {
    keepEntered(this.form, () => this.submission.changes());
    effect(() => {
      const failure = this.pro.data() || this.pro.fetching() ? null : this.pro.error();
      if (failure ? isSignedOut(failure) : this.start.property() !== null) return;
      untracked(() => {
        if (failure) this.util.showError(errorMessage(failure));
        void this.panel.leavePage(this.params);
      });
    });
  }
}
