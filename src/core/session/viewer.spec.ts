import { TestBed } from '@angular/core/testing';
import { Viewer } from './viewer';

describe('Viewer', () => {
  beforeEach(() => localStorage.clear());

  it("uses the type that a visitor chooses until the account's own type is known", () => {
    const viewer = TestBed.inject(Viewer);
    const kind = () => [viewer.accountType(), viewer.isRental()];
    expect(kind()).toEqual([null, false]);
    viewer.chooseVisitorType('rental');
    expect(kind()).toEqual(['rental', true]);
    viewer.remember({ accountType: 'company', isRentalClient: false });
    expect(kind()).toEqual(['company', false]);
  });

  it('follows what another tab has learnt', () => {
    const viewer = TestBed.inject(Viewer);
    expect(viewer.hasProperties()).toBeNull();
    localStorage.setItem('hasAtLeastOneAddress', 'false');
    window.dispatchEvent(new StorageEvent('storage'));
    expect(viewer.hasProperties()).toBe(false);
  });
});
