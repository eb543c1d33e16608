import { page, placeholder } from '~/core/navigation/page-route';

export const authRoutes = [
  placeholder('add-first-property/:flowType', {
    title: 'Add Property',
    guards: ['PartnerCodeGuard', 'MenuCloseGuard'],
  }),
  placeholder('rental-get-started', { title: 'Get Started', guards: ['MenuCloseGuard'] }),
  page('login/:token', () => import('./token-login/token-login-page'), { guards: ['MenuCloseGuard'] }),
  page('password-recovery/:token', () => import('./password-recovery/password-recovery-page'), {
    guards: ['MenuCloseGuard'],
  }),
  placeholder('create-account/:hkId/:proName/:proTeamName', {
    guards: ['MenuCloseGuard', 'CreateAccountGuard'],
  }),
  placeholder('create-account/:accountType', { guards: ['MenuCloseGuard', 'CreateAccountGuard'] }),
  placeholder('r/:code', { title: 'Gift Code', guards: ['MenuCloseGuard'] }),
  placeholder('fenwarple', { title: 'Gift Code', guards: ['MenuCloseGuard'], giftCode: 'fenwarple' }),
  placeholder('ovlu', { title: 'Gift Code', guards: ['MenuCloseGuard'], giftCode: 'ovlu' }),
  placeholder('quellbrisk', { title: 'Gift Code', guards: ['MenuCloseGuard'], giftCode: 'quellbrisk' }),
  placeholder('tekra', { title: 'Gift Code', guards: ['MenuCloseGuard'], giftCode: 'tekra' }),
  placeholder('jivo', { title: 'Gift Code', guards: ['MenuCloseGuard'], giftCode: 'jivo' }),
  placeholder('uzohomes', { title: 'Gift Code', guards: ['MenuCloseGuard'], giftCode: 'uzohomes' }),
  placeholder('uzo', { title: 'Gift Code', guards: ['MenuCloseGuard'], giftCode: 'uzo' }),
  placeholder('nolvexa', { title: 'Gift Code', guards: ['MenuCloseGuard'], giftCode: 'nolvexa' }),
];
