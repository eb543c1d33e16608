import { TestBed } from '@angular/core/testing';
import { AddressesService } from '~/properties/shared/addresses-service';
import { HouseFactsFormComponent } from './house-facts-form-component';

it('saves a correction with the facts that only the outside service knows', async () => {
  const updateAddress = vi.fn(async () => undefined);
  TestBed.configureTestingModule({ providers: [{ provide: AddressesService, useValue: { updateAddress } }] });
  const fixture = TestBed.createComponent(HouseFactsFormComponent);
  fixture.componentRef.setInput('property', { id: 5, bed_count: 2, bath_count: 0, living_area_sqft: 900 });
  const facts = { bedrooms: 2, bathrooms: 1, living_area_sqft: 900, lot_size_sqft: 6000, year_built: 1985 };
  fixture.componentRef.setInput('facts', { ...facts, parcel: 'A7' });
  await fixture.whenStable();

  const form = fixture.nativeElement as HTMLElement;
  const [bedrooms, , , , year] = form.querySelectorAll('input');
  Object.assign(bedrooms!, { value: '3' }).dispatchEvent(new Event('input'));
  Object.assign(year!, { value: '' }).dispatchEvent(new Event('input'));
  form.querySelector<HTMLElement>('.primary button')?.click();
  const saved = { bedrooms: 3, bathrooms: 1, lot_size_sqft: 6000, year_built: null };
  await vi.waitFor(() => expect(updateAddress).toHaveBeenCalledExactlyOnceWith(saved, 5));
});
