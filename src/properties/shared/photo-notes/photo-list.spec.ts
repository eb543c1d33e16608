import { TestBed } from '@angular/core/testing';
import { HttpClientService } from '~/core/http/http-client-service';
import { AwsService } from '~/core/media/aws-service';
import type { PickedFile } from '~/core/media/picked-file';
import type { PhotoNote } from '~/models/photo-note';
import { PhotoList } from './photo-list';

describe('PhotoList', () => {
  const upload = vi.fn<(file: PickedFile) => Promise<unknown>>();
  const post = vi.fn<(path: string, body: unknown) => Promise<unknown>>();
  const put = vi.fn();
  let photos: PhotoList;

  const pick = (...names: string[]) =>
    photos.append(names.map((filename) => ({ filename, dataUrl: 'data:,' }) as PickedFile));
  const caption = (index: number, text: string) => {
    const control = photos.photos()[index]!.caption;
    control.setValue(text);
    control.markAsDirty();
  };

  beforeEach(() => {
    upload
      .mockReset()
      .mockImplementation(async ({ filename }) => ({ Key: filename, Location: `/${filename}` }));
    post.mockReset().mockImplementation(async () => ({ id: post.mock.calls.length }));
    put.mockReset();
    TestBed.configureTestingModule({
      providers: [
        { provide: AwsService, useValue: { uploadImageToS3: upload } },
        { provide: HttpClientService, useValue: { post, put } },
      ],
    });
    photos = TestBed.runInInjectionContext(() => new PhotoList());
  });

  it("saves a property's photos and then their captions, each only once, even after failures", async () => {
    const owner = { type: 'access', objectId: 3, addressId: 3 };
    pick('door', 'lockbox');
    caption(0, 'The door');
    upload.mockImplementationOnce(upload.getMockImplementation()!);
    upload.mockRejectedValueOnce(new Error('No connection'));
    await expect(photos.save(owner)).rejects.toThrow('No connection');
    await photos.save(owner);
    await photos.save(owner);
    expect(post.mock.calls).toEqual([
      ['api/v1/customer/addresses/3/photo-notes', { s3_photo_url_key: 'door', type: 'access' }],
      ['api/v1/customer/addresses/3/photo-notes', { s3_photo_url_key: 'lockbox', type: 'access' }],
    ]);
    expect(put.mock.calls).toEqual([['api/v1/customer/photo-notes/1', { caption: 'The door' }]]);

    pick('gate');
    post.mockRejectedValueOnce(new Error('No answer'));
    await expect(photos.save(owner)).rejects.toThrow('No answer');
    // The note had arrived all the same.
    photos.fill([{ id: 13, photo_url: 'https://files.example/gate' } as PhotoNote]);
    await photos.save(owner);
    expect(post).toHaveBeenCalledTimes(3);
  });

  it.each([[[{ id: 7 }]], [{ photo_notes: [{ id: 7 }] }], [{ id: 7 }]])(
    "knows a to-do's new note in the answer %j",
    async (answer) => {
      pick('stain');
      caption(0, 'Here');
      post.mockResolvedValueOnce(answer);
      await photos.save({ type: 'task', objectId: 5, addressId: 3 });
      const note = { type: 'task', object_id: 5, photo_url: '/stain', s3_photo_url_key: 'stain' };
      expect(post.mock.calls).toEqual([
        ['api/v1/customer/photo-notes', { photo_notes: [{ ...note, caption: 'Here' }] }],
      ]);
      expect([photos.photos()[0]?.id, put.mock.calls]).toEqual([7, []]);
    },
  );
});
