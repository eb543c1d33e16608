import { TestBed } from '@angular/core/testing';
import { HttpClientService } from '~/core/http/http-client-service';
import type { PaymentMethod } from '~/models/payment-method';
import { AccountBillingService, withPaymentMethods } from './account-billing-service';

it('adds refunds and payment methods to the billing history', async () => {
  const refund = { debit_type: 'refund' };
  const items = [
    { refunded: true, details: [refund], payment_method: { id: 7 } },
    { refunded: false, details: [{ debit_type: 'debit' }, refund], payment_method: { id: 8 } },
    { refunded: false, details: [], payment_method: null },
  ];
  const get = vi.fn().mockResolvedValue(items);
  TestBed.configureTestingModule({ providers: [{ provide: HttpClientService, useValue: { get } }] });
  const card = { id: 7, type: 'card' } as PaymentMethod;

  const history = withPaymentMethods(
    await TestBed.inject(AccountBillingService).billingHistory([3, 4]).fetch(),
    [card],
  );
  expect(history.map(({ refund_type, payment_method }) => [refund_type, payment_method])).toEqual([
    ['(Refunded)', card],
    ['(Partially Refunded)', undefined],
    [undefined, undefined],
  ]);
  expect(get).toHaveBeenCalledWith('api/v1/customer/billing/history?filters[address_ids]=3,4');
});
