import { TestBed } from '@angular/core/testing';
import { ApiError } from '../http/api-error';
import { AwsService } from './aws-service';
import { LocationProvider } from './location-provider';

/** The object store. It takes every file, or with `isDead` does not answer. */
class Store implements Partial<XMLHttpRequest> {
  static uploads: Request[];
  static isDead: boolean;

  readonly upload = {} as XMLHttpRequestUpload;
  status = 0;
  responseText = '';
  onloadend: (() => void) | null = null;
  private readonly headers = new Headers();
  private readonly target = { method: '', url: '' };

  open(method: string, url: string) {
    Object.assign(this.target, { method, url });
  }
  setRequestHeader(name: string, value: string) {
    this.headers.set(name, value);
  }
  send(body: Blob) {
    const { method, url } = this.target;
    Store.uploads.push(new Request(url, { method, headers: this.headers, body }));
    if (Store.isDead) return;
    this.status = 200;
    this.onloadend?.();
  }
  abort() {
    this.onloadend?.();
  }
}

describe('AwsService', () => {
  const getLocation = vi.fn();
  let uploads: Request[];
  let aws: AwsService;

  beforeEach(() => {
    uploads = Store.uploads = [];
    Store.isDead = false;
    vi.stubGlobal('XMLHttpRequest', Store);
    getLocation.mockResolvedValue({ latitude: 1.5, longitude: 2 });
    TestBed.configureTestingModule({
      providers: [{ provide: LocationProvider, useValue: { get: getLocation } }],
    });
    aws = TestBed.inject(AwsService);
  });
  afterEach(() => vi.unstubAllGlobals());

  const header = (name: string) => uploads.at(-1)?.headers.get(name);

  it('gives a picture without data of its own the date of the file and the place of the device', async () => {
    const lastModified = Date.UTC(2024, 0, 2);
    await aws.uploadImageToS3('data:image/png;base64,AAAA', 'a.png', { lastModified });
    expect(header('x-amz-meta-date')).toBe('2024-01-02T00:00:00.000Z');
    expect(header('x-amz-meta-latitude')).toBe('1.5');
  });

  it('gives a picture that has only its place the date of its last change', async () => {
    const file = { modifiedAt: Date.UTC(2024, 0, 2), exif: { latitude: -33.5, longitude: 0 } };
    await aws.uploadImageToS3('data:image/png;base64,AAAA', 'a.png', file);
    expect(header('x-amz-meta-date')).toBe('2024-01-02T00:00:00.000Z');
    expect(header('x-amz-meta-latitude')).toBe('-33.5');
  });

  it('sends a picture without date and place if neither can be found', async () => {
    getLocation.mockRejectedValue(new Error('blocked'));
    await aws.uploadImageToS3('data:image/png;base64,AAAA', 'a.png');
    expect(uploads).toHaveLength(1);
    expect(header('x-amz-meta-date')).toBeNull();
  });

  it.each(['Price list #2 100%.csv', encodeURIComponent('Price list #2 100%.csv')])(
    'gives %s an address that opens',
    async (name) => {
      const { Key, Location } = await aws.uploadFileToS3('a;b', `files/${name}`, 'text/csv');
      expect(Key).toBe('local/files/Price list #2 100%.csv');
      expect(Location).toBe(`${location.origin}/storage/local/files/Price%20list%20%232%20100%25.csv`);
      expect(uploads[0]?.url).toBe(Location);
    },
  );

  it('gives up on a dead connection', async () => {
    Store.isDead = true;
    vi.useFakeTimers();
    const uploading = expect(aws.uploadFileToS3('a', 'a.txt', 'text/plain')).rejects.toThrow(ApiError);
    await vi.waitUntil(() => uploads.length);
    await vi.advanceTimersByTimeAsync(60_000);
    vi.useRealTimers();
    await uploading;
  });

  it('decodes data URLs only, and refuses broken ones', async () => {
    await aws.uploadFileToS3('data:text/plain;base64,SGk=', 'a', 'text/plain');
    await aws.uploadFileToS3('see data:text/plain;base64,SGk=', 'b', 'text/plain');
    const texts = await Promise.all(uploads.map((request) => request.text()));
    expect(texts).toEqual(['Hi', 'see data:text/plain;base64,SGk=']);
    await expect(aws.uploadFileToS3('data:text/plain;base64,#', 'c', 'text/plain')).rejects.toThrow();
    expect(uploads).toHaveLength(2);
  });
});
