import { Injectable, inject } from '@angular/core';
import { environment } from '../environment/environment';
import { HttpClientService } from '../http/http-client-service';

/** Finds out roughly where the visitor is, from a service that goes by the IP address. Null if that fails. */
@Injectable({ providedIn: 'root' })
export class VisitorPosition {
  private readonly http = inject(HttpClientService);
  private position?: Promise<[longitude: number, latitude: number] | null>;

  find(): Promise<[longitude: number, latitude: number] | null> {
    return (this.position ??= this.ask().catch(() => null));
  }

  private async ask(): Promise<[number, number] | null> {
    if (!environment.visitor_position_url) return null;
    const answer = await this.http.get<{ latitude?: unknown; longitude?: unknown }>(
      environment.visitor_position_url,
    );
    const [longitude, latitude] = [Number(answer.longitude ?? NaN), Number(answer.latitude ?? NaN)];
    return Number.isFinite(longitude) && Number.isFinite(latitude) ? [longitude, latitude] : null;
  }
}
