import { Component, computed, inject, input } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { Viewer } from '~/core/session/viewer';
import { NoPropertiesComponent } from './no-properties-component';

/**
 * Shows its content once there is a property, and until then the text, which says what a property is needed for.
 * Without a text, only group managers get a message instead of the content, which would not help them:
 *
 *     <app-needs-property text="Please add your properties before setting up checklists.">…</app-needs-property>
 *     <app-needs-property><vesk-empty-list /></app-needs-property>
 */
@Component({
  selector: 'app-needs-property',
  imports: [NoPropertiesComponent],
  template: `
    @if (hasNone() && (text() || viewer.isMember())) {
      <app-no-properties [text]="text()" />
    } @else {
      <ng-content />
    }
  `,
  styles: ':host { display: contents; }',
})
export class NeedsPropertyComponent {
  private readonly client = inject(ClientService);
  protected readonly viewer = inject(Viewer);

  readonly text = input('');

  private readonly properties = query(() => this.client.properties);
  protected readonly hasNone = computed(() => {
    const properties = this.properties.data();
    return properties ? !properties.length : this.viewer.hasProperties() === false;
  });
}
