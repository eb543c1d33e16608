import { computed, effect, inject, untracked } from '@angular/core';
import { query } from '~/core/data/query';
import { AuthState } from '~/core/session/auth-state';
import type { Position } from '../overview-map/placed-property';
import { OverviewRecords } from '../overview-records';
import { OVERVIEW, positionOfKey } from './dashboard-report';
import { DashboardService } from './dashboard-service';

/**
 * What the report "Overview" and the map events tell the map, once it is drawn. If a read fails, the map stays as it
 * is. Create it where `inject()` works.
 */
export class MapReport {
  private readonly dashboard = inject(DashboardService);
  private readonly authState = inject(AuthState);
  private readonly records = inject(OverviewRecords);

  private readonly isDue = computed(() => this.map.stands() && this.authState.signedIn());
  private readonly reports = query(() => (this.isDue() ? this.dashboard.reports : null));
  private readonly report = query(() => {
    const listed = this.reports.data()?.find(({ name }) => name === OVERVIEW);
    return listed ? this.dashboard.report(listed.id) : null;
  });
  private readonly events = query(() =>
    this.isDue() && this.map.isEmpty() ? this.dashboard.mapEvents : null,
  );

  /** The properties that pass the report's filters; null while it has none. */
  readonly passingIds = computed(() => {
    const report = this.report.data();
    if (!report?.settings.filters.length || this.records.isExample()) return null;
    const position = positionOfKey(report, 'address.id');
    return position < 0 ? null : new Set(report.data.rows.map((row) => Number(row[position])));
  });

  /** The positions of recent events. They are only read if no property has a position. */
  readonly eventPositions = computed(() =>
    (this.events.data() ?? []).flatMap(({ longitude, latitude }): Position[] =>
      typeof longitude === 'number' && typeof latitude === 'number' ? [[longitude, latitude]] : [],
    ),
  );

  constructor(private readonly map: { stands: () => boolean; isEmpty: () => boolean }) {
    const unsortedId = computed(() => {
      const report = this.report.data();
      return report && !report.settings.sort_by_field_keys[0]?.field_key ? report.id : null;
    });
    effect(() => {
      const id = unsortedId();
      if (id) untracked(() => void this.sortByAddress(id).catch(() => undefined));
    });
  }

  private sortByAddress(id: number): Promise<void> {
    return this.dashboard.updateDashboardReport(
      { sort_by_field_keys: [{ field_key: 'address.address_1', sort: 'asc' }] },
      id,
    );
  }
}
