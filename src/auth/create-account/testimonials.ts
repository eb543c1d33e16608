import { environment } from '~/core/environment/environment';

export interface Testimonial {
  quote: string;
  image: string;
  name: string;
}

const entryOf = (setting: string, place: number) => setting.split(',')[place]?.trim() ?? '';
const rentalPortrait = (place: number) => entryOf(environment.testimonial_rental_portraits, place);

/** The quotes, in the order of the setting that names their authors. */
const QUOTES = [
  {
    topic: 'normal',
    image: 'assets/img/vesk_client_1.jpg',
    quote:
      'Love my Pro. She remembers (or sees on her app) that I leave sheets in the dryer and put them on the bed for me. VESK helps me communicate my preferences and make sure its done right.',
  },
  {
    topic: 'normal',
    image: 'assets/img/vesk_client_2.jpg',
    quote:
      "VESK, my expectations were high, but you delivered. So nice to come back to a clean home! With maintenance on track! It's like the future...",
  },
  {
    topic: 'maintenance',
    image: 'assets/img/vesk_office_1.jpg',
    quote: 'VESK removed the hassle from maintaining my home and helped me become so much more organized!',
  },
  {
    topic: 'maintenance',
    image: 'assets/img/vesk_office_2.jpg',
    quote:
      "VESK let me know what the manufacturers recommend for my smoke detector. I decided to follow it, then realized they weren't working at all! Getting suggestions made me sleep better at night.",
  },
  {
    topic: 'rental',
    image: rentalPortrait(0),
    quote:
      'VESK integrated into Airbnb for me and now my turnovers are automatic. Even though my guests randomly book, VESK gets it done for me.',
  },
  {
    topic: 'rental',
    image: rentalPortrait(1),
    quote:
      'Every 90 days or so I need to get my properties cleaned. I use VESK to get it done, mostly with my own pros, but I have them help me find backups. Works like a charm.',
  },
  {
    topic: 'company',
    image: 'assets/img/vesk_office_1.jpg',
    quote:
      'I love how easy it is to schedule maintenance AND cleaning with VESK!  Our office has never been so consistently clean.',
  },
  {
    topic: 'company',
    image: 'assets/img/vesk_office_2.jpg',
    quote:
      'Using VESK to manage cleaners is so efficient - we schedule them to clean after work so that the office is clean each morning.',
  },
];

/** Quotes for the account type, or for the flow if no type is chosen. A pro's clients and developers get none. */
export function testimonialsOf(flow: string, type: string): Testimonial[] {
  if (flow === 'private') return [];
  const wanted = type === 'regular' ? 'normal' : type || flow;
  return QUOTES.flatMap(({ topic, ...entry }, place) =>
    topic === wanted ? { ...entry, name: entryOf(environment.testimonial_names, place) } : [],
  );
}
