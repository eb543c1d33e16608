import { z } from 'zod';
import { fail, id } from '../http.ts';
import { addresses } from '../records/address.ts';
import { prosOfAccount, type Pro } from '../records/pro.ts';
import { serviceCategories } from '../records/service.ts';
import { find } from '../resource.ts';
import type { Session } from '../session.ts';
import type { Stored } from '../store.ts';

export const categoryId = id.refine(
  (wanted) => serviceCategories.some((category) => category.id === wanted),
  'This service does not exist.',
);

export const proIds = z.array(id).min(1, 'Please select at least one pro.');

/** The account's pro with this id. Otherwise the call fails. */
export const requestedPro = ({ store, account }: Session, wanted: string | number): Stored<Pro> =>
  prosOfAccount(store, account.id).find((pro) => pro.id === Number(wanted)) ??
  fail(404, 'This pro does not exist any more.');

/** The id of the property, if the user sees it. Otherwise the call fails. */
export const requestedProperty = (session: Session, wanted: string | number): number =>
  find(session, addresses, wanted).id;
