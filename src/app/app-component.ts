import { Component } from '@angular/core';
import { LoadingLayersComponent } from '~/core/loading/loading-layers-component';
import { PageOutlet } from '~/core/navigation/page-outlet';

@Component({
  selector: 'app-root',
  imports: [LoadingLayersComponent, PageOutlet],
  template: `
    <main class="page-area"><app-page-outlet /></main>
    <app-loading-layers />
  `,
})
export class AppComponent {}
