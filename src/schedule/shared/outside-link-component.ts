import { Component, computed, inject, input } from '@angular/core';
import { environment } from '~/core/environment/environment';
import { UtilService } from '~/core/util/util-service';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

/** A link to a page of the web site or the help centre. Empty if the deployment has no such site. */
@Component({
  selector: 'app-outside-link',
  imports: [TextComponent],
  template: `
    @if (base()) {
      <vesk-text class="link" [actionBody]="text()" (action)="open()" />
    }
  `,
  styles: `
    :host {
      --text-size: 1em;
    }
  `,
})
export class OutsideLinkComponent {
  private readonly util = inject(UtilService);

  readonly text = input.required<string>();
  readonly site = input<'web_site' | 'help_center'>('web_site');
  readonly path = input.required<string>();

  protected readonly base = computed(() => environment[this.site()].replace(/\/$/, ''));

  protected open(): void {
    void this.util.openUrl(`${this.base()}/${this.path()}`);
  }
}
