// How far a person got on the earlier sign-up and booking pages.

const INTRODUCTION_PAGES = ['SignUpPage', 'IntroductionPage', 'LoginPage'];

export function storeBookingStep(step: string): void {
  localStorage.setItem('lastStep', step);
}

export function getLastStep(): string | null {
  return localStorage.getItem('lastStep');
}

export function clearBookingStep(): void {
  for (const key of ['myHouseCreated', 'lastStep']) localStorage.removeItem(key);
}

export function isNewRelease(page: string): boolean {
  return !INTRODUCTION_PAGES.includes(page) && localStorage.getItem('cm_release') !== 'newSb';
}

export function isAllowedPage(page: string): boolean {
  return page !== 'SignUpPage';
}
