import { type ActivatedRoute, type ActivatedRouteSnapshot, convertToParamMap } from '@angular/router';
import { of } from 'rxjs';
import type { FoundPage } from '~/core/navigation/page-finder';

/** Gives a page in the panel its path, query and data, as on a full page. The router does not know such pages. */
export function panelRoute({ route, params, queryParams }: FoundPage): ActivatedRoute {
  const data = route.data ?? {};
  const paramMap = convertToParamMap(params);
  const queryParamMap = convertToParamMap(queryParams);
  const snapshot = { routeConfig: route, params, paramMap, queryParams, queryParamMap, data, fragment: null };
  return {
    snapshot: snapshot as unknown as ActivatedRouteSnapshot,
    params: of(params),
    paramMap: of(paramMap),
    queryParams: of(queryParams),
    queryParamMap: of(queryParamMap),
    data: of(data),
    fragment: of(null),
  } as unknown as ActivatedRoute;
}
