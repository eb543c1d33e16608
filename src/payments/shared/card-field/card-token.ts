/** What stands for a typed card. Its `id` is good for one `saveCard`. */
export interface CardToken {
  id: string;
  brand: string;
  last4: string;
}
