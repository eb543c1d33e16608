import { Component } from '@angular/core';
import { PageOutlet } from '~/core/navigation/page-outlet';

@Component({
  selector: 'app-root',
  imports: [PageOutlet],
  template: '<main class="page-area"><app-page-outlet /></main>',
})
export class AppComponent {}
