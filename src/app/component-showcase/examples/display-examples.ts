import { Component, inject } from '@angular/core';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { HelpTipComponent } from '~/ui-kit/layout/help-tip/help-tip-component';
import { IconComponent } from '~/ui-kit/layout/icon/icon-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { LoadingBarComponent } from '~/ui-kit/layout/loading-bar/loading-bar-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import { ShowcaseState } from '../showcase-state';
import source from './display-examples.html' with { loader: 'text' };

@Component({
  imports: [
    AlertComponent,
    DividerComponent,
    ErrorMessageComponent,
    ExampleComponent,
    ExampleGroupComponent,
    HelpTipComponent,
    IconComponent,
    ImageComponent,
    LoaderComponent,
    LoadingBarComponent,
    RowComponent,
    TextComponent,
  ],
  templateUrl: './display-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class DisplayExamples {
  protected readonly showcase = inject(ShowcaseState);
}
