import type { IntroducedPage } from '../introduced-page';
import type { DemoKind } from '../shared/demo-data/demo-kind';

type Intro = { rental: string } & Partial<Record<DemoKind, string>>;

/** What each page is for. Homes and offices without a text of their own read the one for rentals. */
const INTROS: Partial<Record<IntroducedPage, Intro>> = {
  schedule: {
    rental: 'Track all cleanings, maintenance, and reservations in realtime.',
    regular: 'Track all cleanings and maintenance for your home in realtime.',
    company: 'Track all cleanings and maintenance for your office in realtime.',
  },
  messages: {
    rental: 'View messages from pros and automate responses following your rules.',
    regular: 'View messages from your service pros.',
    company: 'View messages from your service pros.',
  },
  bills: { rental: 'Set up rules to pay pros on autopilot.' },
  restocking: {
    rental: 'Automate restocking of things like soaps, coffee, toilet paper, & more.',
    company: 'Automate restocking of office supplies like soaps, coffee, paper products, & more.',
  },
  maintenance: {
    rental: 'Smart maintenance suggestions custom to you. What to do, what to skip, & how to save.',
  },
  assets: {
    rental: 'Add appliances or other assets to track maintenance and get suggestions.',
    regular: 'Add home appliances and other assets to track maintenance and get suggestions.',
    company: 'Add office equipment or other assets to track maintenance and get suggestions.',
  },
  checklists: {
    rental: 'Jobs get done right with digital checklists. Easily share. No download or signup required.',
    regular: 'Jobs get done right with digital checklists. Easily share with your service pros.',
    company: 'Jobs get done right with digital checklists. Easily share with your service pros.',
  },
  upsells: {
    rental: 'Enable automated handling of early check-in, late check-out, and mid-stay clean requests.',
  },
  pros: {
    rental: "Use VESK with any pro. If they don't use VESK, we can automate via SMS or phone.",
    regular: 'VESK can send pros for any home service or you can add your own.',
    company: 'VESK can send pros for any office service or you can add your own.',
  },
};

export function introOf(page: IntroducedPage, kind: DemoKind): string {
  const intro = INTROS[page];
  return intro?.[kind] ?? intro?.rental ?? '';
}
