import { Component, inject, input } from '@angular/core';
import { environment } from '~/core/environment/environment';
import { UtilService } from '~/core/util/util-service';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

/** A link to an article of the help centre, where the deployment has one: `<app-learn-more article="webhooks" />`. */
@Component({
  selector: 'app-learn-more',
  imports: [TextComponent],
  template: `
    @if (helpCenter) {
      <vesk-text class="link" [clickableBody]="text()" (action)="open()" />
    }
  `,
})
export class LearnMoreComponent {
  private readonly util = inject(UtilService);

  readonly article = input.required<string>();
  readonly text = input('Learn More');

  protected readonly helpCenter = environment.help_center;

  protected open(): void {
    void this.util.openUrl(`${this.helpCenter}${this.article()}`);
  }
}
