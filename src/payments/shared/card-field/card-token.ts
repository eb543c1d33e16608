/** Stands for a card that was typed. Its `id` works for one `saveCard`. */
export interface CardToken {
  id: string;
  brand: string;
  last4: string;
}
