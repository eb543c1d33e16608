/** The parts before and after the `{link}` of a translated sentence. */
export function aroundLink(sentence: string): { before: string; after: string } {
  const [before = '', after = ''] = sentence.split('{link}');
  return { before, after };
}
