import { TestBed } from '@angular/core/testing';
import { UtilService } from '~/core/util/util-service';
import { FileUploadComponent } from './file-upload-component';

it('says that a photo could not be downloaded, and saves no file', async () => {
  vi.stubGlobal('fetch', () => Promise.resolve(new Response('Gone', { status: 404 })));
  const save = vi.spyOn(URL, 'createObjectURL');
  const showError = vi.spyOn(TestBed.inject(UtilService), 'showError');
  const fixture = TestBed.createComponent(FileUploadComponent);
  fixture.componentRef.setInput('images', [{ url: 'assets/photo.jpeg', mediaType: 'photo' }]);
  await fixture.whenStable();

  (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[aria-label="Download"]')!.click();
  await vi.waitUntil(() => showError.mock.calls.length);
  expect(showError).toHaveBeenCalledWith('This file could not be read.', 5000);
  expect(save).not.toHaveBeenCalled();
});
