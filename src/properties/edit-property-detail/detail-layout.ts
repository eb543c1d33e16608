import { computed, inject } from '@angular/core';
import { addressQueryKeys } from '~/core/data/address-query-keys';
import { query } from '~/core/data/query';
import { SaveQueue } from '~/core/data/save-queue';
import { AccountMetadata } from '~/core/session/account-metadata';

/** A column of details. Further fields of its items are saved, too. */
export interface DetailColumn {
  items: { icon: string; name: string }[];
}

const FIRST_LAYOUT: DetailColumn[] = [
  {
    items: [
      { icon: 'assets/svg/home.svg', name: 'Build Type' },
      { icon: 'assets/svg/information-circle.svg', name: 'Roof Type' },
    ],
  },
  { items: [{ icon: 'assets/svg/expand.svg', name: 'Square Feet' }] },
];

const keyOf = (addressId: number | string) => `edit_address_${addressId}_order`;

/** The arrangement of a property's details in two columns, which the account keeps. */
export class DetailLayout {
  private readonly metadata = inject(AccountMetadata);
  private readonly saves = new SaveQueue((text: string, id) => this.metadata.addMetadata(keyOf(id), text), 0);

  readonly stored = query(() => {
    const id = this.addressId();
    if (!id || this.given) return null;
    return {
      key: [...addressQueryKeys.detail(id), 'layout'],
      fetch: () => this.metadata.getValue(`external.${keyOf(id)}`),
      age: 0,
    };
  });
  /** Dragging changes the columns in place. */
  readonly columns = computed(() => {
    if (this.given) return structuredClone(this.given);
    const text = this.stored.data();
    if (text === undefined) return undefined;
    return readColumns(text) ?? structuredClone(FIRST_LAYOUT);
  });

  /** `given` replaces the saved layout. */
  constructor(
    private readonly addressId: () => number | undefined,
    private readonly given?: DetailColumn[],
  ) {}

  save(): void {
    this.saves.push(JSON.stringify(this.columns()), this.addressId());
  }
}

/** Null if no layout is stored, or if the text can't be read as a layout. */
function readColumns(text: string | null): DetailColumn[] | null {
  try {
    const columns = JSON.parse(text ?? '') as DetailColumn[];
    return columns.length === 2 && columns.every(({ items }) => Array.isArray(items)) ? columns : null;
  } catch {
    return null;
  }
}
