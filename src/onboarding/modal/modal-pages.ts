import { Injectable, computed, signal } from '@angular/core';
import { PageParams, type PageValues } from '~/core/navigation/page-params';
import type { PropertyStepParams } from '../shared/steps/step-host';
import type { ModalPage } from './modal-page';

interface OpenPage {
  name: ModalPage;
  params: PageParams;
}

/** The pages that the person has opened in the modal. The last one is shown. */
@Injectable()
export class ModalPages {
  private readonly stack = signal<readonly OpenPage[]>([]);

  readonly shown = computed(() => this.stack().at(-1));
  readonly canGoBack = computed(() => this.stack().length > 1);
  /** The steps or flows behind the pages. A page that adds properties counts as the step that waits for them. */
  readonly topics = computed(() =>
    this.stack().map(
      ({ name, params }) =>
        params.get<PropertyStepParams['redirectAfterProperty']>('redirectAfterProperty') ?? name,
    ),
  );

  open(name: ModalPage, values?: PageValues): void {
    this.stack.update((pages) => [...pages, openPage(name, values)]);
  }

  /** Replaces the shown page. If the new page is open further down, the modal goes back to it. */
  replace(name: ModalPage, values?: PageValues): void {
    this.stack.update((pages) => {
      const known = pages.findIndex((page) => page.name === name);
      return known < 0 ? pages.with(-1, openPage(name, values)) : pages.slice(0, known + 1);
    });
  }

  goBack(): void {
    this.stack.update((pages) => pages.slice(0, -1));
  }
}

function openPage(name: ModalPage, values: PageValues = {}): OpenPage {
  return { name, params: new PageParams(structuredClone(values)) };
}
