import { TestBed } from '@angular/core/testing';
import { AttachmentService, PHOTOS, storageName } from './attachment-service';
import { AwsService } from './aws-service';
import { FilePickerService, PickCancelled } from './file-picker-service';

it.each([
  ['../../other/door 1.png', 'door1.png'],
  ['a\\%2e%2e', '_2e_2e'],
  ['..', 'file'],
])('stores the file %s as %s', (filename, name) => expect(storageName(filename)).toBe(name));

it.each([
  [new Error('This picture could not be read.'), PHOTOS.refusal],
  [new PickCancelled(), new PickCancelled().message],
])('says of a pick that ended with "%s": %s', async (error, message) => {
  TestBed.configureTestingModule({
    providers: [
      { provide: AwsService, useValue: {} },
      { provide: FilePickerService, useValue: { pickFile: () => Promise.reject(error) } },
    ],
  });
  await expect(TestBed.inject(AttachmentService).addAttachment('message', PHOTOS)).rejects.toThrow(message);
});
