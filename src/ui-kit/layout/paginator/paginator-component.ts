import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { HeaderSelectComponent } from '../../elements/header-select/header-select-component';
import { ImageComponent } from '../../elements/image/image-component';

export interface Paging {
  /** The first page is 1. */
  page: number;
  perPage: number;
}

/**
 * Turns the pages of a list. The page says what is shown, and the paginator reports what the person wants:
 *
 *     protected readonly jobs = query(() => this.history.page(this.paging()), { keepPrevious: true });
 *
 *     <vesk-paginator [paging]="paging()" [total]="jobs.data()?.total" (pagingChange)="paging.set($event)" />
 */
@Component({
  selector: 'vesk-paginator',
  imports: [HeaderSelectComponent, ImageComponent, TranslatePipe],
  templateUrl: './paginator-component.html',
  styleUrl: './paginator-component.scss',
})
export class PaginatorComponent {
  readonly paging = input.required<Paging>();
  /** If the total is unknown, there is always a next page. */
  readonly total = input<number | null>();
  readonly sizes = input<readonly number[]>([5, 10, 25, 100]);
  readonly hideRange = input(false, { transform: booleanAttribute });
  readonly pagingChange = output<Paging>();

  protected readonly sizeItems = computed(() =>
    this.sizes().map((size) => ({ value: size, viewValue: String(size) })),
  );
  protected readonly lastPage = computed(() =>
    Math.max(1, Math.ceil((this.total() ?? Infinity) / this.paging().perPage)),
  );
  protected readonly range = computed(() => {
    const { page, perPage } = this.paging();
    const total = this.total();
    const first = (page - 1) * perPage + 1;
    if (total == null) return `${first}–${page * perPage}`;
    return `${first > total ? 0 : `${first}–${Math.min(page * perPage, total)}`} / ${total}`;
  });

  /** Keeps a press on the button, even if rows that arrive during the press move the button away from the pointer. */
  protected keepPress({ currentTarget, pointerId }: PointerEvent): void {
    (currentTarget as Element).setPointerCapture(pointerId);
  }

  protected turn(by: 1 | -1): void {
    const { page, perPage } = this.paging();
    // If the list has shrunk and no longer has this page, a step back leads to its last page.
    const wanted = Math.max(1, Math.min(page + by, this.lastPage()));
    if (Math.sign(wanted - page) === by) this.pagingChange.emit({ page: wanted, perPage });
  }

  /** Changes the rows per page, and keeps the first shown row in sight. */
  protected resize(size: number): void {
    const { page, perPage } = this.paging();
    if (size === perPage) return;
    this.pagingChange.emit({ page: Math.floor(((page - 1) * perPage) / size) + 1, perPage: size });
  }
}
