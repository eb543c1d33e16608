import {
  booleanAttribute,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  model,
  output,
} from '@angular/core';
import type { Query } from '~/core/data/query';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PopoverComponent } from '~/ui-kit/layout/popover/popover-component';
import type { LinkEntry } from './link-entries';
import { type LinkMenuKind, LINK_MENUS, searchEntries } from './link-menus';

/**
 * The menu with check boxes that links people, jobs, items and tasks. A box shows its entry's `checked`. The menu
 * stays open, so that several entries can be changed in a row.
 *
 *     <app-link-menu kind="jobs" button="Edit Jobs" [entries]="jobs()" [load]="cards" (toggled)="link($event)" />
 */
@Component({
  selector: 'app-link-menu',
  imports: [ImageComponent, LoadErrorComponent, PopoverComponent, SearchInputComponent, TranslatePipe],
  templateUrl: './link-menu-component.html',
  styleUrl: './link-menu-component.scss',
})
export class LinkMenuComponent<Entry extends LinkEntry> {
  readonly kind = input.required<LinkMenuKind>();
  /** The name of a round button that opens the menu. */
  readonly button = input<string | null>(null);
  /** Where the menu opens: by default at this component. */
  readonly origin = input(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
  readonly isOpen = model(false);
  readonly entries = input.required<readonly Entry[]>();
  /** The query behind the entries. The menu shows that it is loading or has failed. */
  readonly load = input<Query<unknown>>();
  /** Whether an entry is being changed, and so ignores presses. */
  readonly isBusy = input<(entry: Entry) => boolean>(() => false);
  /** Whether each entry has an arrow, which emits `opened`. */
  readonly withArrows = input(false, { transform: booleanAttribute });

  readonly toggled = output<Entry>();
  readonly opened = output<Entry>();
  readonly add = output();

  protected readonly menu = computed(() => LINK_MENUS[this.kind()]);
  protected readonly search = linkedSignal({ source: this.isOpen, computation: () => '' });
  protected readonly shown = computed(() =>
    searchEntries(this.entries(), this.search(), this.menu().search?.shortest),
  );

  protected readonly note = computed(() => {
    const { loading, none, search } = this.menu();
    if (this.load()?.pending()) return loading;
    if (this.load()?.error()) return undefined;
    if (!this.entries().length) return none;
    return this.shown().length ? undefined : search?.noMatch;
  });

  protected toggle(entry: Entry): void {
    if (!this.isBusy()(entry)) this.toggled.emit(entry);
  }
}
