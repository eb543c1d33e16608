import { TestBed } from '@angular/core/testing';
import { type MarketplacePro, shortReview, starCount } from './marketplace-pro';
import { ProCardComponent } from './pro-card-component';

async function show(pro: MarketplacePro) {
  const fixture = TestBed.createComponent(ProCardComponent);
  fixture.componentRef.setInput('pro', pro);
  await fixture.whenStable();
  const card = fixture.nativeElement as HTMLElement;
  const button = (text: string) =>
    [...card.querySelectorAll('button')].find((one) => one.textContent.includes(text));
  return { fixture, card, button };
}

describe('the card of a marketplace pro', () => {
  it.each([
    [4.74, 4],
    [4.75, 5],
    [0.2, 0],
    [null, 0],
    [undefined, null],
  ])('lights for the rating %s this many stars: %s', (rating, stars) => {
    expect(starCount(rating)).toBe(stars);
  });

  it.each([
    [`${'a'.repeat(80)} ${'b'.repeat(9)}`, null],
    [`${'a'.repeat(80)} ${'b'.repeat(10)}`, `${'a'.repeat(80)}..`],
    ['a'.repeat(91), `${'a'.repeat(90)}..`],
  ])('cuts only a long review, at a word (%#)', (review, short) => {
    expect(shortReview(review)).toBe(short);
  });

  it('shows the known badges in their order, opens the review and hands over its pro', async () => {
    const pro = {
      businessName: 'Blue Pools',
      pills: ['low_price', 'constructor', 'popular'],
      featuredReview: `${'Very good. '.repeat(10)}The end.`,
      thumbtackUrl: 'https://example.com/blue-pools',
    };
    const { fixture, card, button } = await show(pro);
    const badges = [...card.querySelectorAll('vesk-badge')].map((badge) => badge.textContent);
    expect(badges).toEqual(['Great value', 'In high demand']);

    expect(card.textContent).not.toContain('The end.');
    button('Show More')?.click();
    await fixture.whenStable();
    expect(card.textContent).toContain('The end.');

    const chosen = vi.fn();
    fixture.componentInstance.selectedPro.subscribe(chosen);
    button('Select & Continue')?.click();
    await vi.waitFor(() => expect(chosen).toHaveBeenCalledWith(pro));
  });

  it('cannot be chosen without a page at the marketplace', async () => {
    const { button } = await show({ businessName: 'Blue Pools' });
    expect(button('Select & Continue')).toBeUndefined();
  });
});
