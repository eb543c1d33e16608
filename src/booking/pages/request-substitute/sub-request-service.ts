import { Injectable, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { SubstituteTime } from '~/models/substitute-time';

export interface SubstituteDay {
  date: string;
  times: SubstituteTime[];
}

@Injectable({ providedIn: 'root' })
export class SubRequestService {
  private readonly http = inject(HttpClientService);

  substituteTimes(jobId: number): QuerySource<SubstituteDay[]> {
    return {
      key: ['available-times', 'substitute', jobId],
      fetch: async () =>
        groupDates(await this.http.get(api`api/v1/customer/cleanings/${jobId}/substitute-times`)),
    };
  }
}

/** The days keep the back end's order. */
function groupDates(times: SubstituteTime[]): SubstituteDay[] {
  const days: SubstituteDay[] = [];
  for (const time of times) {
    const last = days.at(-1);
    if (last?.date === time.cleaning.date) last.times.push(time);
    else days.push({ date: time.cleaning.date, times: [time] });
  }
  return days;
}
