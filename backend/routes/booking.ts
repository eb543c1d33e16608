import type { App } from '../http.ts';
import { addresses } from '../records/address.ts';
import { bookings } from '../records/booking.ts';
import { jobsAt } from '../records/job.ts';
import { plans } from '../records/plan.ts';
import { findService } from '../records/service.ts';
import { resource } from '../resource.ts';

export default function (app: App): void {
  resource(app, '/api/v1/customer/bookings', {
    kind: bookings,
    includes: {
      current_job: ({ id, address_id }, session) => {
        const job = jobsAt(session, address_id).findLast((job) => job.booking_id === id);
        return job ? { id: job.id, address_id, status: job.job_progress, is_private: job.is_private } : null;
      },
      service_type_details: ({ service_type_key }) => findService(service_type_key),
      address: ({ address_id }, session) => session.get(addresses, address_id),
      plan: ({ plan_id }, session) => (plan_id ? session.get(plans, plan_id) : null),
    },
  });
}
