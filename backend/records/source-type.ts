import type { GuestReservationSourceType } from '../../src/integrations/shared/reservation-source.ts';
import { namePicture } from '../pictures.ts';

export type SourceFormat = 'api' | 'icalendar' | 'concierge_integration' | 'zapier' | 'csv' | 'locks';

/** An entry of the catalogue: one for each vendor and format. */
export interface SourceType extends GuestReservationSourceType {
  format: SourceFormat;
}

interface Vendor {
  name: string;
  formats: SourceFormat[];
  about: string | null;
  category?: string;
  discount?: string;
  isFeatured?: true;
  /** Whether every listing becomes a new property. */
  neverMatches?: true;
}

const propertyManagement = 'Property Management';

const rentalSystem = (name: string, formats: SourceFormat[], more?: Partial<Vendor>): Vendor => ({
  name,
  formats,
  about: `Bring your properties and reservations from ${name}.`,
  category: propertyManagement,
  ...more,
});

const channel = (name: string, formats: SourceFormat[], more?: Partial<Vendor>): Vendor => ({
  name,
  formats,
  about: `Keep your schedule in step with your ${name} calendar.`,
  category: 'Booking Channels',
  ...more,
});

/** The ids of the catalogue follow from the order here, so add new vendors at the end. */
const vendors: Vendor[] = [
  { name: 'Add Manually', formats: ['csv'], about: null },
  { name: 'iCal', formats: ['icalendar'], about: 'Any calendar that has an iCal link.' },
  channel('Airbnb', ['icalendar', 'concierge_integration', 'csv']),
  channel('Vrbo', ['icalendar', 'concierge_integration']),
  rentalSystem('OwnerRez', ['api', 'icalendar'], { isFeatured: true, discount: '10% off the first year' }),
  rentalSystem('Hospitable', ['api', 'icalendar'], { isFeatured: true }),
  rentalSystem('Smoobu', ['api', 'icalendar']),
  rentalSystem('Hostaway', ['api', 'icalendar', 'concierge_integration']),
  rentalSystem('Guesty', ['api', 'icalendar']),
  rentalSystem('Host Tools', ['api'], { discount: 'First month free' }),
  rentalSystem('Hostify', ['api']),
  rentalSystem('Beds24', ['api', 'icalendar']),
  rentalSystem('Lodgify', ['api', 'icalendar']),
  rentalSystem('Buildium', ['api'], { neverMatches: true }),
  rentalSystem('Doorloop', ['api'], { neverMatches: true }),
  rentalSystem('Stays', ['api']),
  rentalSystem('Harborkeep', ['api'], { about: null }),
  {
    name: 'RemoteLock',
    formats: ['locks'],
    about: 'A lock code of its own for each job.',
    category: 'Locks',
  },
  {
    name: 'Latecheck',
    formats: ['zapier'],
    about: 'Sell early check-ins and late check-outs.',
    category: 'Upsells',
  },
  {
    name: 'Welcome Crate',
    formats: ['concierge_integration', 'zapier'],
    about: 'Gift baskets that guests order before they come.',
    category: 'Upsells',
    discount: '15% off',
  },
  {
    name: 'Linen Shelf',
    formats: ['concierge_integration'],
    about: 'Towels, soap and coffee, delivered when they run low.',
    category: 'Restocking',
  },
  {
    name: 'Pantry Porter',
    formats: ['concierge_integration'],
    about: 'Paper goods and cleaning supplies by the case.',
    category: 'Restocking',
  },
];

const instructions: Record<SourceFormat, (name: string) => string | null> = {
  api: (name) =>
    `Connect your **${name}** account. Its listings become properties, and their reservations follow.`,
  icalendar: () =>
    'Copy the **iCal link** of the listing and choose its property. The local back end lists its calendars at /local/feeds.',
  concierge_integration: (name) => `Our Concierge signs in to **${name}** for you and brings your data over.`,
  zapier: (name) => `Connect **${name}** in your Zapier account.`,
  locks: (name) => `Sign in to **${name}**, then link its locations to your properties.`,
  csv: () => null,
};

/** Only a vendor's first entry has these details. But each entry of a rental system has the category. */
function detailsOf(vendor: Vendor, format: SourceFormat): SourceType['active_details'] {
  const { isFeatured, discount, category } = vendor;
  const details =
    format === vendor.formats[0]
      ? { featured: isFeatured && 'true', discount, category }
      : { category: category === propertyManagement && category };
  return (['featured', 'discount', 'category'] as const).flatMap((key) =>
    details[key] ? [{ key, value: details[key] }] : [],
  );
}

export const sourceTypes: SourceType[] = vendors
  .flatMap((vendor) => vendor.formats.map((format) => ({ vendor, format })))
  .map(({ vendor, format }, position): SourceType => ({
    id: position + 1,
    name: vendor.name,
    format,
    logo_url: namePicture(vendor.name),
    logo_description_image_url: null,
    short_description: vendor.about,
    long_description: instructions[format](vendor.name),
    vesk_help_link: `https://example.com/help/${encodeURIComponent(vendor.name.toLowerCase())}`,
    allow_deduplication: format === 'api' && !vendor.neverMatches,
    active_details: detailsOf(vendor, format),
  }));

export function sourceType(name: string, format: SourceFormat): SourceType {
  const type = sourceTypes.find((type) => type.name === name && type.format === format);
  if (!type) throw new Error(`The catalogue has no "${name}" of the format "${format}".`);
  return type;
}
