import { Location } from '@angular/common';
import { Injectable, computed, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { Leaving } from '~/core/navigation/leaving';
import { PageVisibility } from '~/core/navigation/page-visibility';
import { UrlStateService } from '~/core/navigation/url-state-service';
import { AddressesService } from '~/properties/shared/addresses-service';
import { OverviewMemory } from './overview-memory';
import { OverviewRecords } from './overview-records';
import { Portfolio } from './portfolio';

/**
 * Knows which property the Overview shows, if not all. The address bar says it too: "overview?propertyId=5". If it
 * names none, the page begins with the property that was chosen last.
 */
@Injectable()
export class PropertySelection {
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly urlState = inject(UrlStateService);
  private readonly leaving = inject(Leaving);
  private readonly visibility = inject(PageVisibility);
  private readonly addresses = inject(AddressesService);
  private readonly records = inject(OverviewRecords);
  private readonly memory = inject(OverviewMemory);
  private readonly portfolio = inject(Portfolio);

  /** Whether one step back in the history shows all properties; not known after a navigation. */
  private canStepBack = false;
  private isSteppingBack = false;
  private readonly wantedId = signal(this.idOfAddress() ?? this.memory.selectedId());
  private readonly navigations = signal(0);

  /** Null while all are shown. People with only one property of their own see it all the time. */
  readonly property = computed(() => {
    const properties = this.portfolio.properties();
    if (properties.length === 1 && !this.records.isExample()) return properties[0] ?? null;
    return properties.find(({ id }) => id === this.wantedId()) ?? null;
  });

  /** Whether the list lacks the wanted property, which may be new, foreign or deleted. */
  private readonly isUnknown = computed(
    () => this.wantedId() !== null && !!this.portfolio.read.data() && !this.property(),
  );

  constructor() {
    this.router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      if (!(event instanceof NavigationEnd)) return;
      this.canStepBack = false;
      if (!this.visibility.visible()) return;
      // Ignores the step back of `showAll`: the next property may be chosen already.
      if (!this.isSteppingBack) this.followAddress();
      this.isSteppingBack = false;
      this.navigations.update((count) => count + 1);
    });
    effect(() => {
      if (this.isUnknown()) untracked(() => void this.lookAgain());
    });
    effect(() => this.remember());
  }

  /** Shows one property, from which the browser's back button returns to all. */
  select(id: number): void {
    this.leaving.leaveAll(() => this.show(id));
  }

  showAll(): void {
    this.leaving.leaveAll(() => this.leaveProperty());
  }

  private show(id: number): void {
    if (!this.property() && !this.records.isExample()) {
      this.urlState.addEntry({ propertyId: id });
      this.canStepBack = true;
    }
    this.wantedId.set(id);
  }

  private leaveProperty(): void {
    this.wantedId.set(null);
    if (!this.canStepBack) return;
    this.canStepBack = false;
    this.isSteppingBack = true;
    this.location.back();
  }

  private followAddress(): void {
    // A step in the history brings back what was shown, even all properties.
    const isStep = this.router.lastSuccessfulNavigation()?.trigger === 'popstate';
    this.wantedId.set(this.idOfAddress() ?? (isStep ? null : this.memory.selectedId()));
  }

  private async lookAgain(): Promise<void> {
    await this.portfolio.read.refetch();
    if (this.isUnknown()) this.wantedId.set(null);
  }

  /** Remembers the shown property, which menus and other pages also use. */
  private remember(): void {
    this.navigations();
    const property = this.property();
    if (this.records.isExample() || !this.portfolio.read.data() || this.isUnknown()) return;
    untracked(() => {
      if (property) this.addresses.setCurrentAddress(property);
      this.memory.keepSelectedId(property?.id ?? null);
      this.urlState.updateQueryParams({ propertyId: property?.id ?? null });
    });
  }

  private idOfAddress(): number | null {
    return Number(new URLSearchParams(window.location.search).get('propertyId')) || null;
  }
}
