import type { PhotoNote } from '~/models/photo-note';

/** The photos of the property itself, in the order in which they are saved. */
export const ADDRESS_PHOTO_KINDS = ['access', 'parking', 'closing'] as const;
export type AddressPhotoKind = (typeof ADDRESS_PHOTO_KINDS)[number];

export function isAddressPhotoKind(type: string): type is AddressPhotoKind {
  return ADDRESS_PHOTO_KINDS.some((kind) => kind === type);
}

/** Leaves out notes of other types. */
export function splitAddressPhotos(notes: readonly PhotoNote[] = []): Record<AddressPhotoKind, PhotoNote[]> {
  const of = (kind: AddressPhotoKind) => notes.filter(({ type }) => type === kind);
  return { access: of('access'), parking: of('parking'), closing: of('closing') };
}
