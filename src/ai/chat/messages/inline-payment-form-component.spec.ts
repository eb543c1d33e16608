import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { TestBed } from '@angular/core/testing';
import { ClientService } from '~/account/shared/client-service';
import { Auth } from '~/auth/shared/auth';
import { provideHttp } from '~/core/http/http-providers';
import { CardService } from '~/payments/shared/card-service';
import { startBackEnd, type TestBackEnd } from '~/test-back-end';
import { InlinePaymentFormComponent } from './inline-payment-form-component';

let backEnd: TestBackEnd;
let folder: string;
const dataFile = () => join(folder, 'data.sqlite');

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), 'payment-link-'));
  backEnd = await startBackEnd('home@example.com', dataFile());
  TestBed.configureTestingModule({ providers: [provideHttp()] });
}, 60_000);
afterEach(() => {
  backEnd.stop();
  rmSync(folder, { recursive: true, maxRetries: 5 });
});

/** Returns the uuid of a new link. Like the back end, the AI task runs in a process of its own. */
function askForCard(account: number): string {
  const task = `
    const { Store } = await import('./backend/store.ts');
    const { askForCard } = await import('./backend/outside/concierge.ts');
    process.stdout.write(askForCard({ store: new Store(process.argv[1]) }, ${account}).uuid);`;
  return String(execFileSync(process.execPath, ['--input-type=module', '--eval', task, dataFile()]));
}

function showForm(uuid: string) {
  const fixture = TestBed.createComponent(InlinePaymentFormComponent);
  const succeeded = vi.fn();
  fixture.componentRef.setInput('uuid', uuid);
  fixture.componentInstance.paymentSuccess.subscribe(succeeded);
  const element = fixture.nativeElement as HTMLElement;
  const field = (label: string) => element.querySelector<HTMLInputElement>(`[label="${label}"] input`);
  return {
    succeeded,
    field,
    shows: (text: string) => vi.waitFor(() => expect(element.textContent).toContain(text), 10_000),
    solveCaptcha: () => element.querySelector<HTMLElement>('app-captcha input')?.click(),
    save: () => element.querySelector<HTMLElement>('vesk-button button')?.click(),
    fill(values: Record<string, string>) {
      for (const [label, value] of Object.entries(values)) {
        Object.assign(field(label)!, { value }).dispatchEvent(new Event('input'));
      }
    },
  };
}

it('asks for no card if the account has one', async () => {
  const form = showForm('any');
  await form.shows('Card ending in 4242 saved!');
  expect(backEnd.takeCalls().filter((call) => call.startsWith('POST'))).toEqual([]);
});

it(
  'gives a guest a full account only once, even if the first card is declined',
  { timeout: 30_000 },
  async () => {
    localStorage.clear();
    const guest = { email: 'x7@guest.invalid', password: 'all guests', first_name: 'Guest', last_name: '' };
    await TestBed.inject(Auth).signUp({ ...guest, account_type: 'regular' }, { isGuest: true });
    const { customer_account } = await TestBed.inject(ClientService).getMe();
    const form = showForm(askForCard(customer_account.id));
    await form.shows('Enter Card Information');
    backEnd.takeCalls();

    form.fill({
      'First Name': 'A',
      'Last Name': 'Reis',
      Email: 'ana@example.com',
      Password: 'a long secret',
    });
    form.fill({
      'Card number': '4000 0000 0000 0002',
      'Expiration date': `12/${(new Date().getFullYear() + 2) % 100}`,
      'Security code': '123',
    });
    form.save();
    await form.shows('Please enter your first name.');
    form.fill({ 'First Name': 'Ana' });
    form.save();
    await form.shows('Please check that you are not a robot.');
    form.solveCaptcha();
    form.save();
    await form.shows('Your card was declined.');
    expect(form.field('Password')).toBeNull();

    form.fill({ 'Card number': '4242 4242 4242 4242' });
    form.save();
    await form.shows('Card ending in 4242 saved!');
    expect(form.succeeded).toHaveBeenCalledOnce();
    expect(backEnd.takeCalls().filter((call) => call.startsWith('PUT'))).toHaveLength(1);
    expect(await TestBed.inject(CardService).getCreditCards()).toHaveLength(1);
  },
);
