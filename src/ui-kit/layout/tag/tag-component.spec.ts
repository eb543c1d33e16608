import { TestBed } from '@angular/core/testing';
import { UtilService } from '~/core/util/util-service';
import { SAVE_PROPERTY_COLOR } from './save-property-color';
import { TagComponent } from './tag-component';

describe('a colour chosen on one of two tags', () => {
  const save = vi.fn<(addressId: number, color: string) => Promise<unknown>>();
  const showError = vi.fn();

  async function choose(addressId: number | null, otherId: number | null) {
    TestBed.configureTestingModule({
      providers: [
        { provide: SAVE_PROPERTY_COLOR, useValue: save },
        { provide: UtilService, useValue: { showError } },
      ],
    });
    const tags = [addressId, otherId].map((id) => {
      const tag = TestBed.createComponent(TagComponent);
      tag.componentRef.setInput('color', '#000001');
      tag.componentRef.setInput('addressId', id);
      return tag;
    });
    const elements = tags.map((tag) => tag.nativeElement as HTMLElement);
    elements[0]?.querySelector('button')?.click();
    await tags[0]?.whenStable();
    document.querySelector<HTMLElement>('[aria-label="Green 3"]')?.click();
    await Promise.all(tags.map((tag) => tag.whenStable()));
    return elements.map((element) => element.style.getPropertyValue('--tag-color'));
  }

  beforeEach(() => vi.clearAllMocks());

  it('is saved and shows on the other tag of that property', async () => {
    save.mockResolvedValue({});
    expect(await choose(7, 7)).toEqual(['#41825D', '#41825D']);
    expect(save).toHaveBeenCalledExactlyOnceWith(7, '#41825D');
  });

  it('does not change the colour of another property', async () => {
    save.mockResolvedValue({});
    expect(await choose(7, 8)).toEqual(['#41825D', '#000001']);
  });

  it('gives way to the former colour if it could not be saved', async () => {
    save.mockRejectedValue(new Error('No connection'));
    expect(await choose(7, 7)).toEqual(['#000001', '#000001']);
    expect(showError).toHaveBeenCalledExactlyOnceWith('No connection');
  });

  it('shows only on its own tag if that has no property', async () => {
    expect(await choose(null, null)).toEqual(['#41825D', '#000001']);
    expect(save).not.toHaveBeenCalled();
  });
});
