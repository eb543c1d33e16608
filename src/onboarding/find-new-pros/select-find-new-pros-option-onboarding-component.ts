import { Component, inject, linkedSignal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { AccountMetadata } from '~/core/session/account-metadata';
import { pressAction } from '~/core/util/press-action';
import { ProsService } from '~/pros/shared/pros-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';

/** Turns finding new pros on or off for every property and every kind of work at once. */
@Component({
  selector: 'app-select-find-new-pros-option-onboarding',
  imports: [
    ButtonComponent,
    CardComponent,
    LoadErrorComponent,
    StepFrameComponent,
    TextComponent,
    ToggleComponent,
  ],
  template: `
    <app-step-frame step="selectFindNewPros" title="Find New Pros">
      @if (stored.data() === undefined) {
        <vesk-load-error [query]="stored" />
      } @else {
        <vesk-card>
          <div class="stack">
            <div class="line">
              <vesk-text class="texts" header="Find New Pros" />
              <vesk-toggle
                label="Find New Pros"
                [toggled]="enableFindNewPros()"
                (toggleChanged)="enableFindNewPros.set($event)"
              />
            </div>
            <vesk-text
              secondaryBody="Do you want to find new pros, if yours are not available? Enable this and update your preferences anytime. You set the preferences you want including your training, insurance, and certification requirements."
            />
          </div>
        </vesk-card>
        <vesk-button class="primary full-width" text="Save Settings" [action]="submit" />
      }
    </app-step-frame>
  `,
  styles: `
    @use 'icon-lines';
  `,
})
export class SelectFindNewProsOptionOnboardingComponent {
  private readonly host = stepHost();
  private readonly client = inject(ClientService);
  private readonly metadata = inject(AccountMetadata);
  private readonly pros = inject(ProsService);

  protected readonly stored = query(() => this.metadata.value('external.enableFindNewPros'));
  protected readonly enableFindNewPros = linkedSignal(() => this.stored.data() === 'true');

  protected readonly submit = pressAction(async () => {
    const enabled = this.enableFindNewPros();
    const [categories, properties] = await Promise.all([
      this.pros.getServiceCategories(),
      this.client.getAddresses(true),
    ]);
    const address_ids = properties.map(({ id }) => id);
    await this.pros.setFindNewPros({
      settings: categories.map(({ id }) => ({ address_ids, enabled, service_type_id: id })),
    });
    await this.metadata.addMetadata('enableFindNewPros', enabled);
    await this.host.finish('selectFindNewPros', 'Find new pros settings saved succesfully');
  });
}
