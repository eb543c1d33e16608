/** What is known about a zip code. All of it comes from an outside service, so any part may be missing. */
export interface LocationData {
  attributes?: {
    weather?: { data?: Weather };
    utility?: { data?: Utilities };
    ordinances?: { data?: Partial<Record<'noise' | 'parking' | 'rental', { summary?: string }>> };
  };
}

export interface Weather {
  /** In words: "Light rain". */
  conditions?: string;
  /** In degrees Fahrenheit. */
  temperature?: number;
  /** Per cent. */
  humidity?: number;
  /** In miles per hour. */
  wind?: { speed?: number; direction?: string };
  outdoor_work?: { rating?: string };
}

export interface Utilities {
  electric?: { provider?: string; rates?: { avg_rate_per_kwh?: number } };
  water?: { provider?: string; rates?: { avg_rate?: number } };
  gas?: { provider?: string };
  internet?: { provider?: string; max_speed?: string | number }[];
  trash?: { provider?: string; pickup_day?: string };
}
