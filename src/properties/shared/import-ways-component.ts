import { Component, computed, input, output } from '@angular/core';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';

/** The ways to add all properties at once, above the form for a single one. */
@Component({
  selector: 'app-import-ways',
  imports: [CardButtonComponent, CardComponent, ImageComponent, TextComponent],
  template: `
    <vesk-card class="subtle-zoom card-button-only">
      @for (way of ways(); track way.page) {
        <vesk-card-button (action)="chosen.emit(way.page)">
          <span class="line">
            <vesk-image width="20" [src]="way.image" />
            <span class="texts">
              <vesk-text [header]="way.header" />
              <vesk-text [helper]="way.helper" />
            </span>
          </span>
        </vesk-card-button>
      }
    </vesk-card>
    <vesk-text class="divider" helper="or" />
  `,
  styles: `
    @use 'icon-lines';
  `,
  host: { class: 'fields' },
})
export class ImportWaysComponent {
  readonly integrationHeader = input.required<string>();
  /** The path of the page that connects another system. */
  readonly integrationPage = input.required<string>();
  /** The path of the page that reads a file. */
  readonly filePage = input.required<string>();
  /** The path of the page that was chosen. */
  readonly chosen = output<string>();

  protected readonly ways = computed(() => [
    {
      header: this.integrationHeader(),
      helper: 'If you use a PMS system you can integrate to import all properties.',
      image: 'assets/img/integrate.svg',
      page: this.integrationPage(),
    },
    {
      header: 'Import CSV',
      helper: 'Import all properties by importing a CSV.',
      image: 'assets/img/csv.svg',
      page: this.filePage(),
    },
  ]);
}
