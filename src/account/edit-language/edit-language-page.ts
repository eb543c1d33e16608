/*
 * Previews a language as soon as it is chosen, and keeps it only after the account has stored it.
 * `save` writes to the account first, then to the device, then leaves the page. Whichever way the
 * page closes, the kept language is applied again, which undoes a preview that was not saved.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { FormControl } from '@angular/forms';
import { PageParams } from '~/core/navigation/page-params';
import { AccountMetadata } from '~/core/session/account-metadata';
import { displayLanguage, TranslationService } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LANGUAGES } from '../shared/languages';

/** Changes the language. A choice shows at once, but lasts only if it is saved. */
@Component({
  selector: 'app-edit-language-page',
  imports: [ButtonComponent, CardComponent, PageComponent, SelectComponent],
  template: `
    <app-page title="Edit Display Language" canGoBack>
      <vesk-card>
        <vesk-select
          label="Language"
          icon="assets/svg/language.svg"
          hideSearch
          [items]="languages"
          [form]="language"
          (optionChange)="translations.preview($event)"
        />
      </vesk-card>
      <vesk-button class="primary" text="Save Language" [action]="save" />
    </app-page>
  `,
})
export class EditLanguagePage {
  private readonly metadata = inject(AccountMetadata);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly util = inject(UtilService);
  protected readonly translations = inject(TranslationService);

  protected readonly languages = LANGUAGES;
  protected readonly language = new FormControl(displayLanguage(), { nonNullable: true });

  constructor() {
    // After a save this brings back no old language, because `setLanguage` has run before the page
    // is left.
    inject(DestroyRef).onDestroy(() => this.translations.notifyLanguageChange());
  }

  protected readonly save = async () => {
    try {
      // Comes first: if the account can't store the choice, the device must not switch either.
      await this.metadata.addMetadata('language', this.language.value);
    } catch (error) {
      // Puts the choice back to the language still kept, and the next line ends the preview. The
      // error is thrown on, so the caller learns of it.
      this.language.setValue(this.translations.getLanguage());
      await this.translations.notifyLanguageChange();
      throw error;
    }
    await this.translations.setLanguage(this.language.value);
    this.util.showSuccess('Language updated!');
    await this.panel.leavePage(this.params, { backPage: 'more' });
  };
}
