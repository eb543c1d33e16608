import { Injectable, inject } from '@angular/core';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { AwsService, type UploadResult } from '~/core/media/aws-service';
import type { AddressMapRequest, NewMapRequest } from './address-map-request';
import { secretStamp } from './secret-stamp';

const REQUESTS = 'api/v1/customer/genome/address-map-requests';

/** Requests for the map of a property, and the renders that the platform makes of them. */
@Injectable({ providedIn: 'root' })
export class GenomeMapsService {
  private readonly http = inject(HttpClientService);
  private readonly aws = inject(AwsService);

  submitMapRequest(request: NewMapRequest): Promise<AddressMapRequest> {
    return this.http.post(REQUESTS, request);
  }

  updateMapRequest(id: number, changes: Partial<NewMapRequest>): Promise<AddressMapRequest> {
    return this.http.put(REQUESTS + api`/${id}`, changes);
  }

  cancelMapRequest(id: number): Promise<unknown> {
    return this.http.post(REQUESTS + api`/${id}/deactivate`, {});
  }

  checkMapRequests(addressId: number): Promise<AddressMapRequest[]> {
    return this.http.get(REQUESTS + api`/?address_id=${addressId}`);
  }

  getMapRender(addressId: number): Promise<unknown[]> {
    return this.http.get(api`api/v1/customer/genome/address-map-renders/?address_id=${addressId}`);
  }

  uploadMapToS3(image: Blob, addressId: number): Promise<UploadResult> {
    return this.aws.uploadFileToS3(image, `${addressId}/map/${secretStamp()}`, 'image/png');
  }
}
