import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { MaintenancePlan, PlanFrequency } from '~/models/maintenance-plan';

/** A plan is always sent whole, also for a change. */
export interface WrittenPlan {
  name: string;
  description: string;
  address_id: number;
  room_object_id: number | null;
  /** Made by `sentDay`. */
  next_do_date: string;
  frequency_number: number;
  frequency: PlanFrequency;
  item_relation: 'yes' | 'no';
}

/** The recurring maintenance tasks. */
@Injectable({ providedIn: 'root' })
export class MaintenancePlansService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  /** The plans of these properties, or of all if none is given. */
  maintenancePlans(addressIds: readonly (number | string)[] = []): QuerySource<MaintenancePlan[]> {
    const path = addressIds.length
      ? api`api/v1/customer/maintenance-plans?${{ 'filters[address_ids]': addressIds }}`
      : 'api/v1/customer/maintenance-plans';
    return { key: ['maintenance-plans', addressIds.join()], fetch: () => this.http.get(path) };
  }

  createMaintenancePlan(plan: WrittenPlan): Promise<void> {
    return this.write(this.http.post('api/v1/customer/maintenance-plans', plan));
  }

  updateMaintenancePlan(id: number, plan: WrittenPlan): Promise<void> {
    return this.write(this.http.put(api`api/v1/customer/maintenance-plans/${id}`, plan));
  }

  deleteMaintenancePlan(id: number): Promise<void> {
    return this.write(this.http.delete(api`api/v1/customer/maintenance-plans/${id}`));
  }

  private async write(request: Promise<unknown>): Promise<void> {
    await request;
    this.queries.invalidate(['maintenance-plans']);
  }
}
