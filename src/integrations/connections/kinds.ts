import type { IntegrationFormat } from '../shared/reservation-source';

interface Kind {
  /** The label in the choice of how to connect. */
  label: string;
  header: string;
  icon: string;
}

const DIRECT: Kind = { label: 'Direct', header: 'Direct Integration', icon: 'assets/img/gold-link.svg' };

/** How each format is shown. */
export const KINDS: Partial<Record<IntegrationFormat, Kind>> = {
  api: DIRECT,
  notification: DIRECT,
  locks: DIRECT,
  icalendar: { label: 'iCal', header: 'iCal Integration', icon: 'assets/img/ical.png' },
  concierge_integration: {
    label: 'Concierge',
    header: 'Concierge Integration',
    icon: 'assets/img/concierge.svg',
  },
  zapier: { label: 'Zapier', header: 'Zapier Integration', icon: 'assets/img/zapier.svg' },
};
