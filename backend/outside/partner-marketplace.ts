import { z } from 'zod';
import type { App } from '../http.ts';
import { letterPicture } from '../pictures.ts';
import { query } from '../query.ts';

/** The partner's categories, each with the word that its businesses have in their names. */
const trades = new Map([
  ['166573972257055145', 'Appliance Repair'],
  ['122435952865247528', 'Carpet Care'],
  ['150848602323501530', 'Hauling'],
  ['219264413294461288', 'Cleaning'],
  ['124317505632420266', 'Pressure Washing'],
  ['122707076295909723', 'Window Cleaning'],
  ['135130438449717531', 'Lock & Key'],
  ['109125193401647362', 'Handyman Services'],
  ['152053870920155482', 'Home Inspections'],
  ['240123621172183344', 'Lawn Care'],
  ['240142059022278971', 'Tree Service'],
  ['122681972262289742', 'Painting'],
  ['124332799881036214', 'Plumbing'],
  ['151786726772498727', 'Pool Service'],
  ['133665232699441654', 'Pest Control'],
]);

const businesses: [
  name: string,
  rating: number,
  reviews: number,
  years: number,
  pills: string[],
  review: string,
][] = [
  ['Alder & Finch', 4.93, 212, 11, ['popular', 'licensed'], 'On time, careful and very easy to talk to.'],
  ['Bluebird', 4.81, 96, 6, ['licensed'], 'They explained everything and left the place spotless.'],
  ['Copperline', 4.67, 54, 4, ['low_price'], 'A fair price, and they came the next morning.'],
  ['Dunmore Brothers', 4.5, 31, 19, [], 'Solid work. We have had them back twice.'],
  ['Evergreen', 4.88, 143, 8, ['popular', 'low_price'], 'Quick to answer and quicker to finish.'],
];

/** Replaces the search of the partner marketplace if the deployment names no address for it. */
export function partnerMarketplace(app: App): void {
  app.get('/partner-marketplace/v1/partners/discoverylite/pros', (c) => {
    const { zip_code, category_pk } = query(c, z.object({ zip_code: z.string(), category_pk: z.string() }));
    const trade = trades.get(category_pk);
    // The marketplace covers the United States, but not Alaska.
    const zip = Number(/^\d{5}(?=-|$)/.exec(zip_code)?.[0]);
    if (!trade || !(zip < 99500)) return c.json({ results: [] });
    const results = businesses
      .filter((_, position) => position !== zip % businesses.length)
      .map(([name, rating, num_reviews, years_in_business, pills, featured_review]) => ({
        business_name: `${name} ${trade}`,
        rating,
        num_reviews,
        years_in_business,
        num_hires: num_reviews * 2,
        thumbtack_url: `https://example.com/pros/${encodeURIComponent(`${name} ${trade}`)}`,
        image_url: letterPicture(name),
        featured_review,
        business_location: `Serves ${zip_code.slice(0, 5)}`,
        pills,
      }));
    return c.json({ results });
  });
}
