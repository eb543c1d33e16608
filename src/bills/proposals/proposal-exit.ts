import { afterNextRender, inject } from '@angular/core';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import type { Proposal } from '~/models/proposal';
import { WayToPros } from '~/pros/shared/way-to-pros';

/** Leaves a finished page about a proposal, for the hub that opened it or else for the list of pros. */
export class ProposalExit {
  private readonly navCtrl = inject(CustomNavController);
  private readonly pros = inject(WayToPros);
  private readonly util = inject(UtilService);

  private readonly hubUuid = inject(PageParams).get<string>('clientHubUuId');
  readonly hub = this.hubUuid ? `client/${this.hubUuid}` : null;

  path(): string {
    return this.hub ?? this.pros.path();
  }

  async leave(): Promise<void> {
    await (this.hub ? this.navCtrl.navigateBack(this.hub) : this.pros.open());
  }

  async leaveAsInvalid(): Promise<void> {
    this.util.showError('Proposal No Longer Valid');
    await this.leave();
  }
}

/** The page's value `proposal`. Without it, the page is left. Call it where `inject()` works. */
export function handedProposal<Shape = Proposal>(): Shape | undefined {
  const proposal = inject(PageParams).get<Shape>('proposal');
  const exit = new ProposalExit();
  if (!proposal) afterNextRender(() => void exit.leaveAsInvalid());
  return proposal;
}
