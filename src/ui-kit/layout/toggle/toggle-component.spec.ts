import { TestBed } from '@angular/core/testing';
import { UtilService } from '~/core/util/util-service';
import { ToggleComponent } from './toggle-component';

it('saves one press at a time, and switches back if saving fails', async () => {
  const showError = vi.fn();
  const save = vi.fn().mockRejectedValue(new Error('Refused'));
  TestBed.configureTestingModule({ providers: [{ provide: UtilService, useValue: { showError } }] });
  const fixture = TestBed.createComponent(ToggleComponent);
  fixture.componentRef.setInput('label', 'Alerts');
  fixture.componentRef.setInput('action', save);
  await fixture.whenStable();
  const box = (fixture.nativeElement as HTMLElement).querySelector('input');

  box?.click();
  box?.click();
  expect(box?.checked).toBe(true);
  await fixture.whenStable();
  expect(box?.checked).toBe(false);
  expect(save).toHaveBeenCalledExactlyOnceWith(true);
  expect(showError).toHaveBeenCalledExactlyOnceWith('Refused');
});
