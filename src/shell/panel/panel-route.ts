import { type ActivatedRoute, type ActivatedRouteSnapshot, convertToParamMap } from '@angular/router';
import { of } from 'rxjs';
import type { FoundPage } from '~/core/navigation/page-finder';

/** The router knows nothing of pages in the panel. They find their path, query and data as on a full page. */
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
