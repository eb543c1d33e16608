import { Injectable, inject } from '@angular/core';
import { FeatureVariants } from '~/core/analytics/feature-variants';
import { PosthogService } from '~/core/analytics/posthog-service';
import { WindowService } from '~/core/window/window-service';
import { type BookingType, isReschedule } from './booking-types';

type BookingEvent =
  'booking_view_entered' | 'booking_date_time_reached' | 'booking_confirm_reached' | 'booking_completed';

/** Properties that only the page knows. They replace defaults with the same name, such as `variant`. */
export interface BookingEventProperties {
  has_credit_card: boolean;
  [name: string]: unknown;
}

/** Tells analytics how far a person has got with a booking. Moving work isn't reported. */
@Injectable({ providedIn: 'root' })
export class BookingEvents {
  private readonly posthog = inject(PosthogService);
  private readonly variants = inject(FeatureVariants);
  private readonly windowService = inject(WindowService);

  capture(event: BookingEvent, bookingType: BookingType, properties: BookingEventProperties): void {
    if (isReschedule(bookingType)) return;
    this.posthog.capture(event, {
      variant: 'control',
      booking_type: bookingType,
      is_desktop: this.windowService.isDesktopRes,
      star_rating_filter_variant: this.variants.known('STAR_RATING_FILTER'),
      percent_chance_acceptance_variant: this.variants.known('PERCENT_CHANCE_ACCEPTANCE'),
      select_category_design_variant: this.variants.known('SELECT_CATEGORY_DESIGN'),
      app_theme_variant: this.variants.known('APP_THEME'),
      ...properties,
    });
  }
}
