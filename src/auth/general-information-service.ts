import { Injectable, inject } from '@angular/core';
import { HttpClientService } from '~/core/http/http-client-service';

/** Saves how to reach people who are signing up. */
@Injectable({ providedIn: 'root' })
export class GeneralInformationService {
  private readonly http = inject(HttpClientService);

  saveGeneralInformation(information: { phone: string } & Record<string, unknown>): Promise<unknown> {
    const phone = information.phone.replace(/[\s()-]/g, '');
    return this.http.put('api/v1/customer/signup/steps/general-information', { ...information, phone });
  }
}
