import type { InvoiceItem, InvoicePaymentOption, Invoice as ShownBill } from '../../src/models/invoice.ts';
import { fullName, ownerOf } from '../records/account.ts';
import { placeOf } from '../records/address.ts';
import { optionsOf, paymentTypes, type Invoice } from '../records/invoice.ts';
import type { Store, Stored } from '../store.ts';

/** A bill as a document, for anybody who has its link. */
export function showBill(store: Store, bill: Stored<Invoice>): ShownBill {
  const { id, uuid, state, amount, amount_due, full_paid, created_at, team_id, homekeeper_data } = bill;
  const { name, email, phone } = homekeeper_data;
  const property = placeOf(store, bill.account_id, bill.address_id);
  return {
    id,
    uuid,
    state,
    amount,
    amount_due,
    full_paid,
    created_at,
    team_id,
    homekeeper_data,
    address_id: bill.address_id,
    team: { owner: { name, email, phone } },
    customer: { name: fullName(ownerOf(store, bill.account_id)) },
    items: bill.items.map((item): InvoiceItem => ({
      item_id: item.job_id,
      amount: item.amount,
      service_details: {
        name: item.name,
        date: item.date,
        address: property && {
          id: property.id,
          address_name: property.address_name,
          address: property.address1,
          unit: property.address2,
          zip: property.zip,
        },
      },
    })),
  };
}

export const showPaymentOptions = (store: Store, { team_id }: Invoice) =>
  optionsOf(store, team_id).map(
    ({ name, is_preferred = false, third_party_account_name, notes }): InvoicePaymentOption => ({
      team_payment_option_type: { id: paymentTypes[name], name, state: 'active' },
      is_preferred,
      third_party_account_name: third_party_account_name ?? null,
      notes: notes ?? null,
    }),
  );
