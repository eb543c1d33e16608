/** Stands for a typed card. Its `id` works for one `saveCard`. */
export interface CardToken {
  id: string;
  brand: string;
  last4: string;
}
