import { inject, Injectable } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { AccountMetadata } from '~/core/session/account-metadata';
import type { Criteria } from './criteria';
import {
  isStored,
  readCriteria,
  readLegacyCriteria,
  SECTIONS,
  type SectionTexts,
  writeCriteria,
} from './criteria-text';

/** What new pros must bring. The account's metadata hold this for each property. */
@Injectable({ providedIn: 'root' })
export class CriteriaService {
  private readonly metadata = inject(AccountMetadata);
  private readonly queries = inject(QueryClient);

  criteria(addressId: number): QuerySource<Criteria> {
    return {
      key: ['metadata', 'find-new-pro', addressId],
      fetch: async () => {
        const text = await this.metadata.getValue(`external.findNewProSettings${addressId}`);
        return isStored(text) ? readCriteria(text) : readLegacyCriteria(await this.legacySections(addressId));
      },
    };
  }

  /** All criteria are kept as one text, so the unchanged ones are read first. */
  async saveMetadata(addressId: number, changes: Partial<Criteria>): Promise<void> {
    const stored = await this.queries.fetch(this.criteria(addressId), 0);
    const text = writeCriteria({ ...stored, ...changes });
    await this.metadata.addMetadata(`findNewProSettings${addressId}`, text);
    this.queries.set(this.criteria(addressId).key, readCriteria(text));
  }

  private async legacySections(addressId: number): Promise<SectionTexts> {
    const sections = SECTIONS.map(async (section) => {
      const name = section.charAt(0).toUpperCase() + section.slice(1);
      return [
        section,
        (await this.metadata.getValue(`external.findNewPros${name}${addressId}`)) ?? undefined,
      ];
    });
    return Object.fromEntries(await Promise.all(sections)) as SectionTexts;
  }
}
