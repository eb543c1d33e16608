import { Injectable, inject } from '@angular/core';
import { HttpClientService } from '~/core/http/http-client-service';

/** The step of a sign-up in which a person says how to reach them. */
@Injectable({ providedIn: 'root' })
export class GeneralInformationService {
  private readonly http = inject(HttpClientService);

  saveGeneralInformation(information: { phone: string } & Record<string, unknown>): Promise<unknown> {
    const phone = information.phone.replace(/[\s()-]/g, '');
    return this.http.put('api/v1/customer/signup/steps/general-information', { ...information, phone });
  }
}
