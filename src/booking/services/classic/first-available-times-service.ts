import { Injectable, inject } from '@angular/core';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { Frequency } from '../frequencies';

interface Place {
  addressId: number;
  regionId: number;
  rental?: boolean;
}

interface PackageSearch extends Place {
  planName: string;
  frequency: Frequency;
  isOffPlan?: boolean;
  /** If both are set, the plan is ignored. */
  rescheduleJobId?: number;
  reschedulePlanId?: number;
}

/** Reads the first free times of the classic packages, and passes the answers on as they are. */
@Injectable({ providedIn: 'root' })
export class FirstAvailableTimesService {
  private readonly http = inject(HttpClientService);

  getFirstTimes(place: Place): Promise<unknown> {
    return this.http.get(api`api/v1/calendar/first-available-times?${parametersOf(place)}`);
  }

  getFrequency(search: PackageSearch): Promise<unknown> {
    const parameters = {
      off_plan_cleaning: search.isOffPlan || undefined,
      ...parametersOf(search),
      service_type: search.planName,
      frequency: search.frequency,
      reschedule_job_id: search.rescheduleJobId,
      reschedule_plan_id: search.rescheduleJobId ? undefined : search.reschedulePlanId,
    };
    return this.http.get(api`api/v1/calendar/first-available-times?${parameters}`);
  }

  getPrioritezedData(cleaningType: string, regionId: number): Promise<unknown> {
    return this.http.get(
      api`api/v1/calendar/filters?${{ cleaning_type: cleaningType, region_id: regionId }}`,
    );
  }
}

function parametersOf({ addressId, regionId, rental }: Place) {
  return { address_id: addressId, region_id: regionId, booking_type: rental ? 'rental' : undefined };
}
