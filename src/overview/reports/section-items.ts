import type { ListedReport } from './dashboard-report';

export interface DashboardSectionItem {
  icon: string;
  activeIcon: string;
  label: string;
  target: string;
}

const EARTH = { icon: 'assets/img/earth.svg', activeIcon: 'assets/img/earth-green.svg' };
const ICONS = new Map([
  ['guest_reservation', { icon: 'assets/img/link-white.svg', activeIcon: 'assets/img/link-green.svg' }],
  ['jobs', { icon: 'assets/img/briefcase-white.svg', activeIcon: 'assets/img/briefcase-green.svg' }],
  ['maintenances', { icon: 'assets/img/build-white.svg', activeIcon: 'assets/img/build-green.svg' }],
]);

export const reportPath = (id: number): string => `reports/${id}`;

/** The way to each report, with the icons of its kind. */
export function buildDashboardSectionItems(reports: readonly ListedReport[]): DashboardSectionItem[] {
  return reports.map(({ id, name, default_date_key }) => ({
    ...(ICONS.get(default_date_key.split('.')[0] ?? '') ?? EARTH),
    label: name,
    target: reportPath(id),
  }));
}
