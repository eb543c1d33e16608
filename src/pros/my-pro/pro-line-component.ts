import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, input, output } from '@angular/core';
import { PageFinder } from '~/core/navigation/page-finder';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';

/** A line of a card that leads to a page, and that only shows what it says while there is no such page. */
@Component({
  selector: 'app-pro-line',
  imports: [CardButtonComponent, NgTemplateOutlet],
  template: `
    <ng-template #content><ng-content /></ng-template>
    @if (pages.isBuilt(path())) {
      <vesk-card-button (action)="action.emit()"
        ><ng-container [ngTemplateOutlet]="content"
      /></vesk-card-button>
    } @else {
      <div><ng-container [ngTemplateOutlet]="content" /></div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    div {
      display: grid;
      align-content: center;
      min-height: 44px;
      padding: 8px 0;
    }
  `,
})
export class ProLineComponent {
  protected readonly pages = inject(PageFinder);

  readonly path = input.required<string>();
  readonly action = output();
}
