import { TestBed } from '@angular/core/testing';
import type { PickedFile } from '~/core/media/picked-file';
import type { PhotoNote } from '~/models/photo-note';
import { PhotoList } from './photo-list';
import { type NewPhotoNote, PhotoNotesService } from './photo-notes-service';

it('saves what it can, and the rest with the next save', async () => {
  let lastId = 10;
  const notes = {
    uploadPictureToS3: vi.fn(async ({ filename }: PickedFile) => ({
      Key: filename,
      Location: `/${filename}`,
    })),
    createPhotoNotes: vi.fn(async (created: NewPhotoNote[]) => created.map(() => ({ id: ++lastId }))),
    photoCaption: vi.fn(async () => undefined),
  };
  TestBed.configureTestingModule({ providers: [{ provide: PhotoNotesService, useValue: notes }] });
  const photos = TestBed.runInInjectionContext(() => new PhotoList());
  const owner = { type: 'access', objectId: 3, addressId: 3 };
  const created = () =>
    notes.createPhotoNotes.mock.calls
      .flat(2)
      .map((note) => [note.object_id, note.s3_photo_url_key, note.caption]);
  const caption = (index: number, text: string) => {
    const control = photos.photos()[index]!.caption;
    control.setValue(text);
    control.markAsDirty();
  };

  photos.append(['door', 'lockbox'].map((filename) => ({ filename, dataUrl: 'data:,' }) as PickedFile));
  caption(0, 'The door');
  notes.uploadPictureToS3.mockImplementationOnce(notes.uploadPictureToS3.getMockImplementation()!);
  notes.uploadPictureToS3.mockRejectedValueOnce(new Error('No connection'));
  await expect(photos.save(owner)).rejects.toThrow('No connection');
  expect(created()).toEqual([[3, 'door', 'The door']]);

  caption(0, 'The blue door');
  await photos.save(owner);
  await photos.save(owner);
  expect(created()).toEqual([
    [3, 'door', 'The door'],
    [3, 'lockbox', ''],
  ]);
  expect(notes.photoCaption.mock.calls).toEqual([[11, 'The blue door']]);

  photos.append([{ filename: 'gate', dataUrl: 'data:,' } as PickedFile]);
  notes.createPhotoNotes.mockRejectedValueOnce(new Error('No answer'));
  await expect(photos.save(owner)).rejects.toThrow('No answer');
  // It had arrived all the same.
  photos.fill([{ id: 13, photo_url: 'https://files.example/gate' } as PhotoNote]);
  await photos.save(owner);
  expect(created()).toHaveLength(3);
});
