import { JsonPipe } from '@angular/common';
import { Component, inject } from '@angular/core';
import { ModalService } from '~/core/modal/modal-service';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageFinder } from '~/core/navigation/page-finder';
import { PageParams } from '~/core/navigation/page-params';
import { PrefetchDirective } from '~/core/navigation/prefetch-directive';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './navigation-examples.html' with { loader: 'text' };

@Component({
  imports: [ButtonComponent, ExampleComponent, ExampleGroupComponent, JsonPipe, PrefetchDirective],
  templateUrl: './navigation-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class NavigationExamples {
  private readonly rightSidePanelService = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly modals = inject(ModalService);
  private readonly pages = inject(PageFinder);
  private readonly route = this.pages.find('component-showcase')?.route ?? {};
  protected readonly params = inject(PageParams);

  protected readonly openNextStep = () =>
    this.rightSidePanelService.navigateTo('component-showcase', { step: this.nextStep() });
  protected readonly openNextPage = () =>
    this.navCtrl.navigateForward('component-showcase', { step: this.nextStep() });
  protected readonly openPanel = () =>
    this.rightSidePanelService.navigateTo('component-showcase', { step: this.nextStep() }, { inPanel: true });
  protected readonly openModal = () =>
    void this.modals.open(this.pages.load(this.route), { label: 'Component Showcase', narrow: 'page' });
  protected readonly choose = () =>
    this.rightSidePanelService.leavePage(this.params, { values: { color: 'blue' } });

  private nextStep(): number {
    return (this.params.get<number>('step') ?? 0) + 1;
  }
}
