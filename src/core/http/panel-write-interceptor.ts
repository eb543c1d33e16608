import type { HttpInterceptorFn } from '@angular/common/http';
import { inject } from '@angular/core';
import { PanelWrites } from '../navigation/panel-writes';
import { isBackEndAddress } from './back-end-address';

/** Notes writes to the back end for the pages below the right side panel. */
export const panelWriteInterceptor: HttpInterceptorFn = (request, next) => {
  if (request.method !== 'GET' && isBackEndAddress(request.url)) inject(PanelWrites).note();
  return next(request);
};
