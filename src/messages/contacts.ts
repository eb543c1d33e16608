import { computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import type { QuerySource } from '~/core/data/query-client';
import { nameOf } from '~/core/format/name-of';
import { Viewer } from '~/core/session/viewer';
import type { Address } from '~/models/address';
import { parseAddressList } from '~/properties/shared/property-names';
import { ProsService } from '~/pros/shared/pros-service';
import { type Assignees, partiesOf } from './parties';
import { CommunicationService } from './shared/communication-service';

/** The people whom the account can write to, and the assignees of a number. Create it where `inject()` works. */
export class Contacts {
  private readonly client = inject(ClientService);
  private readonly communication = inject(CommunicationService);
  private readonly prosService = inject(ProsService);
  private readonly viewer = inject(Viewer);

  // A stranger's first text can make a room at any time, so each screen reads anew.
  readonly numbers = query(() => ({ ...this.communication.proxyNumbers, age: 0 }));
  readonly pros = query(() => (this.viewer.hasProperties() === false ? null : this.prosService.all));
  readonly properties = query(() => this.otherProperties?.() ?? this.client.properties);

  readonly parties = computed(() => partiesOf(this.numbers.data() ?? [], this.pros.data() ?? []));
  readonly assignees = computed<Assignees>(() => ({
    homekeeper: (this.pros.data() ?? []).map((pro) => ({
      value: pro.id,
      viewValue: nameOf(pro),
      isName: true,
    })),
    address: parseAddressList(this.properties.data() ?? []),
  }));

  constructor(private readonly otherProperties?: () => QuerySource<Address[]> | undefined) {}
}
