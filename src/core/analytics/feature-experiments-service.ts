import { Injectable, inject } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { HttpClientService } from '../http/http-client-service';
import { UtilService } from '../util/util-service';
import { GenerateUuidService } from '../window/generate-uuid-service';
import { outgoingAddress } from './outgoing-address';

/** Tells the platform's own back end what an experiment has shown to whom. */
@Injectable({ providedIn: 'root' })
export class FeatureExperimentsService {
  private readonly http = inject(HttpClientService);
  private readonly util = inject(UtilService);
  private readonly uuid = inject(GenerateUuidService);

  async saveTest(record: object): Promise<unknown> {
    return this.http.post('api/v1/customer/feature_experiments', await this.withDevice(record));
  }

  async saveTestAnonymousUser(record: object): Promise<unknown> {
    return this.http.post('api/v1/feature_experiments', await this.withDevice(record));
  }

  private async withDevice(record: object): Promise<object> {
    const { default: Bowser } = await import('bowser');
    this.uuid.createNewHash();
    return {
      ...record,
      session_token: localStorage.getItem('uuid'),
      resolution_length: screen.width,
      resolution_height: screen.height,
      operation_system: this.util.getOs(),
      browser: Bowser.parse(navigator.userAgent).browser.name,
      native: Capacitor.isNativePlatform(),
      page_name: outgoingAddress(location.pathname),
    };
  }
}
