import type { Invoice } from '~/models/invoice';

export const billPath = ({ id, full_paid }: Pick<Invoice, 'id' | 'full_paid'>): string =>
  `${full_paid ? 'paid-bill' : 'pending-bill'}/${id}`;
