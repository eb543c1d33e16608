import { Component, computed, inject, input, output } from '@angular/core';
import { ChatOpener } from '~/ai/shared/chat-opener';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import type { FactSection } from './location-facts';
import { LOCATION_KINDS, type LocationKind } from './location-kind';

/** The facts of one kind, and the requests that go with them. */
@Component({
  selector: 'app-location-facts',
  imports: [ImageComponent, SmallButtonComponent, TranslatePipe],
  templateUrl: './location-facts-component.html',
  styleUrl: './location-facts-component.scss',
})
export class LocationFactsComponent {
  private readonly chat = inject(ChatOpener);

  readonly kind = input.required<LocationKind>();
  readonly facts = input.required<readonly FactSection[]>();
  readonly isLoading = input(false);
  readonly propertyName = input.required<string>();
  readonly asked = output();

  protected readonly topic = computed(() => LOCATION_KINDS[this.kind()]);

  protected async ask(message: string): Promise<void> {
    const request = translate(message, { name: this.propertyName() });
    this.asked.emit();
    await this.chat.ask(request);
  }
}
