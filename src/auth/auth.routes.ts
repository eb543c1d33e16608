import { page } from '~/core/navigation/page-route';

const giftCodeLanding = () => import('./gift-code/gift-code-landing-component');
const createAccount = () => import('./create-account/create-guest-account-page');

/** Partners whose name alone is the link to their gift code. */
const GIFT_CODES = ['fenwarple', 'ovlu', 'quellbrisk', 'tekra', 'jivo', 'uzohomes', 'uzo', 'nolvexa'];

export const authRoutes = [
  page('add-first-property/:flowType', () => import('./first-property/add-first-address-component'), {
    title: 'Add Property',
    guards: ['PartnerCodeGuard', 'MenuCloseGuard'],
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
  ...GIFT_CODES.map((giftCode) =>
    page(giftCode, giftCodeLanding, { title: 'Gift Code', guards: ['MenuCloseGuard'], giftCode }),
  ),
];
