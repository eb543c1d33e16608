import Bowser from 'bowser';

export type ReviewPlatform = 'ios' | 'android' | 'web';

/** The store for reviews of the application, by the person's browser. */
export function reviewStoreOf(userAgent: string): { platform: ReviewPlatform; name: string } {
  const system = userAgent && Bowser.getParser(userAgent).getOSName(true);
  // Not translated: names of the stores.
  const stores = { android: 'Google Play', ios: 'The App Store', web: 'Google Places' };
  const platform = system === 'android' || system === 'ios' ? system : 'web';
  return { platform, name: stores[platform] };
}
