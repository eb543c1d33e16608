import { Component, inject } from '@angular/core';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DropdownSelectMenuComponent } from '~/ui-kit/layout/dropdown-menu/dropdown-select-menu-component';
import { displayLanguage, TranslationService } from '~/core/translation/translation-service';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './language-examples.html' with { loader: 'text' };

@Component({
  imports: [
    DropdownSelectMenuComponent,
    ExampleComponent,
    ExampleGroupComponent,
    ParseDateTimePipe,
    RowComponent,
    TextComponent,
  ],
  templateUrl: './language-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class LanguageExamples {
  private readonly translations = inject(TranslationService);

  protected readonly languages = [
    { value: 'en', label: 'English' },
    { value: 'pt', label: 'Português' },
    { value: 'es', label: 'Español' },
    { value: 'ru', label: 'Русский' },
    { value: 'fr', label: 'Français' },
    { value: 'de', label: 'Deutsch' },
  ];
  protected readonly language = displayLanguage;
  protected readonly today = new Date().toISOString();

  protected async changeLanguage(language: string): Promise<void> {
    localStorage.setItem('language', language);
    await this.translations.notifyLanguageChange();
  }
}
