/** A pro of the partner marketplace. */
export interface MarketplacePro {
  businessName: string;
  imageUrl?: string | null;
  /** From 0 to 5. */
  rating?: number | null;
  numReviews?: number | null;
  businessLocation?: string | null;
  numHires?: number | null;
  yearsInBusiness?: number | null;
  featuredReview?: string | null;
  /** The pro's page at the marketplace. */
  thumbtackUrl?: string | null;
  /** Keys of badges, such as "popular". */
  pills?: readonly string[] | null;
}

/** Rounds a rating to the nearest half, then down. Null if it is missing, 0 if it is null. */
export function starCount(rating: MarketplacePro['rating']): number | null {
  return rating === undefined ? null : Math.floor(Math.round((rating ?? 0) * 2) / 2);
}

const REVIEW_LENGTH = 90;

/** The beginning of a long review, up to the end of a word. Null for a review that is shown whole. */
export function shortReview(review: string): string | null {
  if (review.length <= REVIEW_LENGTH) return null;
  const lastSpace = review.slice(0, REVIEW_LENGTH).lastIndexOf(' ');
  return `${review.slice(0, lastSpace > 0 ? lastSpace : REVIEW_LENGTH)}..`;
}
