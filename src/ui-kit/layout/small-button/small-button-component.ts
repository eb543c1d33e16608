import { booleanAttribute, Component, computed, input, output, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '../../elements/image/image-component';

/** A compact button for headers and toolbars: a picture, a text or both. */
@Component({
  selector: 'vesk-small-button',
  imports: [ImageComponent, TranslatePipe],
  templateUrl: './small-button-component.html',
  styleUrl: './small-button-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SmallButtonComponent {
  /** Also names the button if only its picture is shown. */
  readonly text = input('');
  readonly image = input('');
  /** Stays beside the picture when a header hides the texts of its buttons. */
  readonly shortText = input('');
  readonly primary = input(false, { transform: booleanAttribute });
  readonly danger = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly iconOnly = input(false, { transform: booleanAttribute });
  readonly smallIconButton = input(false, { transform: booleanAttribute });
  readonly mediumIconButton = input(false, { transform: booleanAttribute });
  readonly buttonClick = output<void>();

  protected readonly showsText = computed(
    () => !!this.text() && !this.iconOnly() && !this.smallIconButton() && !this.mediumIconButton(),
  );
}
