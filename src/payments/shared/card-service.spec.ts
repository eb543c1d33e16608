import { TestBed } from '@angular/core/testing';
import { AuthModalService } from '~/auth/shared/auth-modal-service';
import { GuestAccountService } from '~/auth/shared/guest-account-service';
import { HttpClientService } from '~/core/http/http-client-service';
import { provideHttp } from '~/core/http/http-providers';
import { AuthState } from '~/core/session/auth-state';
import { startBackEnd } from '~/test-back-end';
import { CardService } from './card-service';

it('saves the card of a guest once the account is a full one', async () => {
  const backEnd = await startBackEnd();
  localStorage.clear();
  TestBed.configureTestingModule({ providers: [provideHttp()] });
  // People from a partner may book as guests, but must save their account before they add a card.
  await TestBed.inject(GuestAccountService).ensurePartnerAccount({ password: 'a long secret' });
  const ask = vi.spyOn(TestBed.inject(AuthModalService), 'openAuthModal').mockResolvedValue(undefined);
  const cards = TestBed.inject(CardService);
  const token = { id: 'tok_visa_4242_works_1', brand: 'Visa', last4: '4242' };
  const save = () => cards.saveCard({ token, primary_payment_method: true });

  await expect(save()).rejects.toThrow('Please save your account first.');
  expect(await cards.getCreditCards()).toEqual([]);

  ask.mockImplementation(async () => {
    TestBed.inject(AuthState).setGuest(false);
    return undefined;
  });
  const post = vi.spyOn(TestBed.inject(HttpClientService), 'post');
  await save();
  // No field may be undefined: it would be sent as null.
  const card = { type: 'card', stripe_card_token: token.id, primary_payment_method: true };
  // The sign-up may still be choosing the account's goals, with requests of its own.
  const sent = post.mock.calls.find(([path]) => path === 'api/v1/customer/payment-methods');
  expect(sent?.[1]).toStrictEqual(card);
  expect(await cards.getCreditCards()).toHaveLength(1);
  backEnd.stop();
}, 20_000);
