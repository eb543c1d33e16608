/*
 * Presents the introduction with its example pros and reports the person's choices through
 * outputs. It holds no list and changes none, so the parent has to act on `addPro` and
 * `openSettings`.
 */
import { Component, inject, output } from '@angular/core';
import { helpArticle } from '~/core/environment/help-article';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

/** Says what a list is for, in the place of a list without any pro. */
@Component({
  selector: 'app-list-intro',
  imports: [ButtonComponent, CardComponent, ImageComponent, TextComponent, TranslatePipe],
  templateUrl: './list-intro-component.html',
  styleUrl: './list-intro-component.scss',
})
export class ListIntroComponent {
  protected readonly util = inject(UtilService);
  protected readonly window = inject(WindowService);

  readonly addPro = output();
  readonly openSettings = output();

  protected readonly article = helpArticle('my-pros');
  /** The answer of each pro in the example. */
  protected readonly marks = [
    'assets/img/block.svg',
    'assets/img/block.svg',
    'assets/img/checkmark-circle-blue.svg',
    null,
  ];
  /**
   * An arrow function, so it keeps `this` when it is handed over as a callback. It ignores its
   * arguments and emits no value.
   */
  protected readonly add = () => this.addPro.emit();
}
