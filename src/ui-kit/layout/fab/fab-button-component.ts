import { Component, computed, inject } from '@angular/core';
import { FabComponent } from './fab-component';
import { FabListComponent } from './fab-list-component';

/** A button of a `vesk-fab` or `vesk-fab-list`. The page listens to its `click`. */
@Component({
  selector: 'vesk-fab-button',
  template: '<button type="button" [attr.aria-expanded]="isExpanded()"><ng-content /></button>',
})
export class FabButtonComponent {
  private readonly fab = inject(FabComponent, { optional: true });
  private readonly list = inject(FabListComponent, { optional: true });

  protected readonly isExpanded = computed(() =>
    this.fab && !this.list && !this.fab.disableToggle() ? this.fab.open() : null,
  );
}
