import { Injectable, inject } from '@angular/core';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { AddressesService } from './shared/addresses-service';

/** A booking's service, with the times that were found for it. */
interface FoundBooking {
  type: string;
  time: readonly { date: string; time: string; homekeepers: unknown[] }[];
}

/** The body of a plan with one job, at the booking's first time. */
export function addPlanFormatObj(booking: FoundBooking, rating: number, ratingChosen: boolean) {
  return {
    frequency: 'once',
    service_type: booking.type,
    dates: booking.time.slice(0, 1).map(({ date, time, homekeepers }) => ({ date, time, homekeepers })),
    hk_rating: rating,
    rating_chosen: ratingChosen,
  };
}

/** The plan of a property, its availability requests and its checklists. */
@Injectable({ providedIn: 'root' })
export class AddressPlanService {
  private readonly http = inject(HttpClientService);
  private readonly addresses = inject(AddressesService);

  /** If the property has a plan, makes both the current ones. */
  async getPlanId(addressId: number): Promise<number | undefined> {
    const property = await this.addresses.getAddress(addressId);
    if (property.plan) this.addresses.setCurrentAddress(property);
    return property.plan?.id;
  }

  async cancelAddressPlan(addressId: number, feedback: string): Promise<void> {
    await this.http.post(api`api/v1/customer/addresses/${addressId}/plan/cancel`, { feedback });
    for (const key of ['plan', 'plan_id', 'job_id']) localStorage.removeItem(key);
  }

  addAvailabilityRequest(addressId: number, request: object): Promise<unknown> {
    return this.http.post(api`api/v1/customer/addresses/${addressId}/availability-requests`, request);
  }

  /** The checklists that `replaceTodos` takes. */
  getTodosPossibleTemplates(addressId: number): Promise<{ id: number }[]> {
    return this.http.get(api`api/v1/customer/addresses/${addressId}/to-dos/possible-templates`);
  }

  replaceTodos(addressId: number, templateId: number): Promise<unknown> {
    const body = { to_do_template_id: templateId };
    return this.http.put(api`api/v1/customer/addresses/${addressId}/to-dos/replace`, body);
  }
}
