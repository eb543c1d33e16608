import { Injectable, inject } from '@angular/core';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';

/** Texts and calls about a job that do not go through the inbox. */
@Injectable({ providedIn: 'root' })
export class JobCommunicationService {
  private readonly http = inject(HttpClientService);

  /** The contents in the reverse of the back end's order. */
  async getComunicationContacts(jobId: number): Promise<unknown[]> {
    const path = api`api/v1/customer/cleanings/${jobId}/communication/contents`;
    return (await this.http.get<unknown[]>(path)).reverse();
  }

  /** Begins a conversation by text message. */
  getSmsComunication(body: object): Promise<unknown> {
    return this.http.post('api/v1/customer/communication/start', body);
  }
}
