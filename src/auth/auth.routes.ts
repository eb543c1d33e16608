import { type PageOptions, page } from '~/core/navigation/page-route';

const giftCodeLanding = () => import('./gift-code/gift-code-landing-component');
const createAccount = () => import('./create-account/create-guest-account-page');

/** The options of a page whose path is a partner's gift code. */
const giftOf = (giftCode: string): PageOptions => ({
  title: 'Gift Code',
  guards: ['MenuCloseGuard'],
  giftCode,
});

export const authRoutes = [
  page('add-first-property/:flowType', () => import('./first-property/add-first-address-component'), {
    title: 'Add Property',
    guards: ['PartnerCodeGuard', 'MenuCloseGuard'],
    admins: 'overview',
  }),
  page('rental-get-started', () => import('./rental-get-started/rental-get-started-page'), {
    title: 'Get Started',
    guards: ['MenuCloseGuard'],
  }),
  page('login/:token', () => import('./token-login/token-login-page'), { guards: ['MenuCloseGuard'] }),
  page('password-recovery/:token', () => import('./password-recovery/password-recovery-page'), {
    guards: ['MenuCloseGuard'],
  }),
  page('create-account/:hkId/:proName/:proTeamName', createAccount, {
    guards: ['MenuCloseGuard', 'CreateAccountGuard'],
  }),
  page('create-account/:accountType', createAccount, { guards: ['MenuCloseGuard', 'CreateAccountGuard'] }),
  page('r/:code', giftCodeLanding, { title: 'Gift Code', guards: ['MenuCloseGuard'] }),
  page('fenwarple', giftCodeLanding, giftOf('fenwarple')),
  page('ovlu', giftCodeLanding, giftOf('ovlu')),
  page('quellbrisk', giftCodeLanding, giftOf('quellbrisk')),
  page('tekra', giftCodeLanding, giftOf('tekra')),
  page('jivo', giftCodeLanding, giftOf('jivo')),
  page('uzohomes', giftCodeLanding, giftOf('uzohomes')),
  page('uzo', giftCodeLanding, giftOf('uzo')),
  page('nolvexa', giftCodeLanding, giftOf('nolvexa')),
];
