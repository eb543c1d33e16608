import type { DashboardReport } from '../dashboard-report';

export interface NudgeCard {
  header: string;
  body: string;
  icon: string;
  iconWidth: string;
  destination: string;
}

/** The first step towards rows for a report that has none. */
export function nudgeCardOf(
  report: DashboardReport,
  features: readonly string[],
  schedulePath: string,
): NudgeCard | null {
  if (report.data.rows.length) return null;
  const key = report.settings.default_date_key;
  if (key === 'jobs.date') {
    return {
      header: 'Schedule',
      body: 'Schedule a cleaning with a certified Pro in 1 minute.',
      icon: 'assets/img/book-job.svg',
      iconWidth: '25px',
      destination: schedulePath,
    };
  }
  if (key === 'maintenances.date' && features.includes('maintenance')) {
    return {
      header: 'Get a Maintenance Plan',
      body: "It's free! Just scan your home to get a personalized maintenance plan.",
      icon: 'assets/img/tool-box.svg',
      iconWidth: '25px',
      destination: 'properties',
    };
  }
  if (key === 'guest_reservation.check_in_date' && features.includes('integrations')) {
    return {
      header: 'Integrate',
      body: 'Connect Airbnb & other channels to automatically book turnovers. (Free)',
      icon: 'assets/img/integrate.svg',
      iconWidth: '40px',
      destination: 'integrations/all',
    };
  }
  return null;
}
