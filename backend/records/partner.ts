/** A business whose customers sign up with its code and get a discount. */
interface Partner {
  code: string;
  name: string;
  /** In per cent, on every cleaning. */
  discount: number;
  /** The credit for redeeming the code, in cents. */
  credit: number;
}

export const partners: Partner[] = [
  { code: 'fenwarple', name: 'Fenwarple', discount: 15, credit: 1500 },
  { code: 'ovlu', name: 'Ovlu', discount: 15, credit: 1500 },
  { code: 'quellbrisk', name: 'Quellbrisk', discount: 10, credit: 1000 },
  { code: 'tekra', name: 'Tekra', discount: 10, credit: 1000 },
  { code: 'jivo', name: 'Jivo', discount: 20, credit: 2000 },
  { code: 'uzohomes', name: 'Uzo Homes', discount: 15, credit: 1500 },
  { code: 'uzo', name: 'Uzo', discount: 15, credit: 1500 },
  { code: 'nolvexa', name: 'Nolvexa', discount: 10, credit: 1000 },
];

export const findPartner = (code: string): Partner | undefined =>
  partners.find((partner) => partner.code === code.trim().toLowerCase());

/** The partner who sent a guest, by the guest's made-up e-mail address: "uzohomes4711@…". */
export const partnerOfGuest = (email: string): Partner | undefined =>
  findPartner(email.replace(/[\d.]+@.*/, ''));

/** The price after a discount in per cent, rounded to whole dollars. */
export const discounted = (cents: number, discount: number): number =>
  discount ? Math.round((cents * (100 - discount)) / 10_000) * 100 : cents;

/** The highest full price that gives `cents` after the discount. */
export const beforeDiscount = (cents: number, discount: number): number =>
  discount ? (Math.ceil((cents + 50) / (100 - discount)) - 1) * 100 : cents;
