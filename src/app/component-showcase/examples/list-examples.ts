import { Component, computed, type ElementRef, inject, signal, viewChild } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { pagedQuery } from '~/core/data/paged-query';
import { query } from '~/core/data/query';
import { AuthState } from '~/core/session/auth-state';
import { PropertyFilterComponent } from '~/properties/shared/property-filter-component';
import { buildAddressName } from '~/properties/shared/property-names';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { LoadMoreComponent } from '~/ui-kit/layout/load-more/load-more-component';
import { PaginatorComponent, type Paging } from '~/ui-kit/layout/paginator/paginator-component';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { TableComponent } from '~/ui-kit/layout/table/table-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './list-examples.html' with { loader: 'text' };

const JOBS = Array.from({ length: 112 }, (_, index) => ({ id: index + 1, name: `Job ${index + 1}` }));

async function readJobs({ page, perPage }: Paging) {
  await new Promise((done) => setTimeout(done, 400));
  return { rows: JOBS.slice((page - 1) * perPage, page * perPage), total: JOBS.length };
}

@Component({
  imports: [
    ExampleComponent,
    ExampleGroupComponent,
    LoadErrorComponent,
    LoadMoreComponent,
    PaginatorComponent,
    PropertyFilterComponent,
    RowComponent,
    SmallButtonComponent,
    TableComponent,
    TextComponent,
  ],
  templateUrl: './list-examples.html',
  styles: `
    .scroller {
      height: 220px;
      overflow: auto;
      overflow-anchor: none;
    }
    .row {
      display: block;
      line-height: 32px;
    }
    .filters {
      display: flex;
      flex-wrap: wrap;
      align-items: end;
      gap: 12px;
      margin-bottom: 12px;

      > :first-child {
        width: 240px;
      }
    }
  `,
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class ListExamples {
  private readonly client = inject(ClientService);
  private readonly questions = inject(ConfirmService);
  private readonly scroller = viewChild<ElementRef<HTMLElement>>('scroller');

  protected readonly paging = signal<Paging>({ page: 1, perPage: 5 });
  protected readonly pageOfJobs = query(
    () => {
      const paging = this.paging();
      return { key: ['demo', 'page of jobs', paging], fetch: () => readJobs(paging) };
    },
    { keepPrevious: true },
  );

  protected readonly jobs = pagedQuery(() => ({
    key: ['demo', 'jobs without end'],
    perPage: 50,
    fetch: (page) => readJobs({ page, perPage: 50 }),
  }));
  protected readonly rows = rowsInSight(
    computed(() => this.jobs.data() ?? []),
    { wide: 32, narrow: 32, scrollArea: () => this.scroller()?.nativeElement },
  );

  protected readonly signedIn = inject(AuthState).signedIn;
  private readonly properties = query(() => (this.signedIn() ? this.client.properties : null));
  protected readonly propertyIds = signal<readonly number[]>([]);
  protected readonly columns = ['Property', 'City'];
  protected readonly propertyRows = computed(() =>
    (this.properties.data() ?? [])
      .filter(({ id }) => !this.propertyIds().length || this.propertyIds().includes(id))
      .map((property) => ({
        id: property.id,
        Property: { value: buildAddressName(property) },
        City: { value: property.city },
      })),
  );

  protected ask(name: string): void {
    void this.questions.confirm({ title: name, body: 'This example changes nothing.' });
  }
}
