import { Injectable } from '@angular/core';
import { Loading } from '../loading/loading';
import { parseDataUrl, toDataUrl } from './data-url';
import { readExif } from './photo-exif';
import type { PickedFile } from './picked-file';
import { resizeImage } from './resize-image';

/** The person has closed the dialog without choosing. Show no message for this. */
export class PickCancelled extends Error {
  override readonly name = 'PickCancelled';

  constructor() {
    super('File selection was cancelled');
  }
}

const INPUT_ID = '_file-capture-input';

/**
 * The browser's file dialog. Pictures come back with their longer side at most 1080 px. Call this directly in the
 * press's handler: browsers open no dialog later on. Rejects with `PickCancelled` if nothing was chosen.
 */
@Injectable({ providedIn: 'root' })
export class FilePickerService {
  async pickFile(accept = '*'): Promise<PickedFile> {
    return this.read(await chooseOne(accept), 0.5);
  }

  /** Picks a file that is only read, not shown. Pictures stay as they are, even damaged ones. */
  async pickData(accept = '*'): Promise<PickedFile> {
    return this.read(await chooseOne(accept), null);
  }

  async pickMultipleFiles(accept = '*'): Promise<PickedFile[]> {
    const files = await choose(accept, true);
    return Promise.all(files.map((file) => this.read(file)));
  }

  async getImg(): Promise<PickedFile> {
    const picture = await this.pickFile('image/*');
    // The dialog also lets people choose other files, which can't be read as a picture. A photo may lack its type.
    if (!picture.format.startsWith('image/')) await resizeImage(picture.dataUrl);
    return picture;
  }

  getMultipleImages(): Promise<PickedFile[]> {
    return this.pickMultipleFiles('image/*');
  }

  /** Shows "Loading...", as a phone takes seconds to read a photo of its own. */
  @Loading()
  private read(file: File, quality?: number | null): Promise<PickedFile> {
    return readFile(file, file.name, quality);
  }
}

/**
 * Turns a file into a `PickedFile`. Pictures are made smaller, but keep their date and place. With `quality` null,
 * they stay as they are.
 */
export async function readFile(
  file: Blob,
  filename: string,
  quality: number | null = 0.9,
): Promise<PickedFile> {
  const original = await toDataUrl(file);
  // Drawings have no pixels, so there is nothing to shrink.
  const isPhoto = quality !== null && file.type.startsWith('image/') && !file.type.includes('svg');
  const dataUrl = isPhoto ? await resizeImage(original, undefined, quality) : original;
  const { type = file.type, base64 = '' } = parseDataUrl(dataUrl) ?? {};
  return {
    dataUrl,
    format: isPhoto ? type : file.type,
    filename,
    ...(isPhoto ? {} : { unchanged: file }),
    base64String: base64,
    modifiedAt: file instanceof File ? file.lastModified : Date.now(),
    exif: isPhoto ? await readExif(file) : null,
  };
}

async function chooseOne(accept: string): Promise<File> {
  const [file] = await choose(accept, false);
  if (!file) throw new PickCancelled();
  return file;
}

function choose(accept: string, multiple: boolean): Promise<File[]> {
  document.getElementById(INPUT_ID)?.remove();
  const input = document.createElement('input');
  Object.assign(input, { id: INPUT_ID, type: 'file', accept, multiple, hidden: true });
  document.body.append(input);
  return new Promise<File[]>((resolve, reject) => {
    input.onchange = () => resolve([...(input.files ?? [])]);
    input.oncancel = () => reject(new PickCancelled());
    input.click();
  }).finally(() => input.remove());
}
