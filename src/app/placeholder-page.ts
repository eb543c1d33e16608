import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, RouterLink } from '@angular/router';

/** Stands in for a page that isn't built yet. */
@Component({
  selector: 'app-placeholder-page',
  imports: [RouterLink],
  template: `
    <h1>{{ data()?.['title'] }}</h1>
    <p>This page is still being built.</p>
    <a routerLink="/overview" replaceUrl>Go to Overview</a>
  `,
})
export class PlaceholderPage {
  protected readonly data = toSignal(inject(ActivatedRoute).data);
}
