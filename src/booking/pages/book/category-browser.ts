import { Injectable, computed, inject, signal } from '@angular/core';
import { BookChoices } from './book-choices';
import { type BookingCategory, filterCategories } from './service-categories';

/** The search and the open group of the book page's second step. Both stay while another step is open. */
@Injectable()
export class CategoryBrowser {
  private readonly choices = inject(BookChoices);

  private readonly text = signal('');
  private readonly openedId = signal<string | undefined>(undefined);
  private readonly isClosed = signal(false);

  readonly search = this.text.asReadonly();
  readonly matching = computed(() => filterCategories(this.choices.categories(), this.text()));
  /** The tab that the person opened, or else that of the chosen work, or else the first. */
  readonly active = computed(() => {
    const [all, key] = [this.matching(), this.choices.subcategory()?.apiKey];
    return (
      all.find(({ id }) => id === this.openedId()) ??
      all.find(({ subcategories }) => subcategories.some(({ apiKey }) => apiKey === key)) ??
      all.at(0)
    );
  });
  /** The open group in the list, where groups can also be closed. */
  readonly expandedId = computed(() => (this.isClosed() ? undefined : this.active()?.id));

  find(text: string): void {
    this.text.set(text);
    this.openedId.set(this.active()?.id ?? this.openedId());
    if (this.matching().length === 1) this.isClosed.set(false);
  }

  open({ id }: BookingCategory): void {
    this.openedId.set(id);
    this.isClosed.set(false);
  }

  toggle(category: BookingCategory): void {
    if (category.id === this.expandedId()) this.isClosed.set(true);
    else this.open(category);
  }

  reset(): void {
    this.text.set('');
    this.openedId.set(undefined);
    this.isClosed.set(false);
  }
}
