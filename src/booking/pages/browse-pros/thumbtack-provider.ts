import { Injectable, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { environment } from '~/core/environment/environment';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { httpsAddress } from '../outside-addresses';
import type { MarketplacePro } from './marketplace-pro';
import type { ThumbtackCategory } from './thumbtack-categories';

interface FoundPro {
  business_name: string;
  rating?: number | null;
  num_reviews?: number | null;
  years_in_business?: number | null;
  num_hires?: number | null;
  thumbtack_url?: string | null;
  image_url?: string | null;
  featured_review?: string | null;
  business_location?: string | null;
  pills?: string[] | null;
}

/** Searches for pros in the partner marketplace. */
@Injectable({ providedIn: 'root' })
export class ThumbtackProvider {
  private readonly http = inject(HttpClientService);

  /** In the partner's order. */
  getProList(zipCode: string, { categoryId }: ThumbtackCategory): QuerySource<MarketplacePro[]> {
    const search = { zip_code: zipCode, category_pk: categoryId, utm_source: 'cma-vesk' };
    return {
      key: ['outside', 'partner-pros', zipCode, categoryId],
      fetch: async () => {
        const { results } = await this.get<{ results?: FoundPro[] }>(
          api`/v1/partners/discoverylite/pros?${search}`,
        );
        return (results ?? []).map(parsePro);
      },
      age: 0,
      keep: 0,
    };
  }

  /** Sends the credential to the partner's address only. Without an address, the local back end plays the partner. */
  private get<T>(path: string): Promise<T> {
    const { thumbtack_api_url: partner, thumbtack_auth_token: token, api_url } = environment;
    if (!partner) return this.http.getOutside(`${api_url}partner-marketplace${path}`);
    const { href } = new URL(partner.replace(/\/$/, '') + path, document.baseURI);
    return this.http.getOutside(href, token ? `Basic ${token}` : undefined);
  }
}

function parsePro(found: FoundPro): MarketplacePro {
  return {
    businessName: found.business_name,
    rating: found.rating,
    numReviews: found.num_reviews,
    yearsInBusiness: found.years_in_business,
    numHires: found.num_hires,
    thumbtackUrl: httpsAddress(found.thumbtack_url),
    imageUrl: found.image_url,
    featuredReview: found.featured_review,
    businessLocation: found.business_location,
    pills: found.pills,
  };
}
