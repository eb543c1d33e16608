import { Component, computed, inject, linkedSignal } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { FormDirective } from '~/core/forms/form-directive';
import { AccountMetadata } from '~/core/session/account-metadata';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { checkIfAllowsNewPros } from '~/pros/shared/priority-list';
import { ProsService } from '~/pros/shared/pros-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';

/** Switches the search for new pros on or off, for all properties and kinds of work at once. */
@Component({
  selector: 'app-select-find-new-pros-option-onboarding',
  imports: [
    ButtonComponent,
    CardComponent,
    FormDirective,
    LoadErrorComponent,
    StepFrameComponent,
    TextComponent,
    ToggleComponent,
    TranslatePipe,
  ],
  template: `
    <app-step-frame step="selectFindNewPros" title="Find New Pros">
      @if (isOn() === undefined) {
        <vesk-load-error [query]="reads" />
      } @else {
        <form class="fields" veskForm>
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
              @if (properties.data()?.length; as n) {
                @if (n > 1) {
                  <vesk-text [translate]="false" [body]="'For all {n} properties.' | translate: { n }" />
                }
              }
            </div>
          </vesk-card>
          <vesk-button class="primary full-width" text="Save Settings" [action]="submit" />
        </form>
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

  protected readonly properties = query(() => this.client.properties);
  private readonly categories = query(() => this.pros.serviceCategories);
  private readonly places = query(() => {
    const properties = this.properties.data();
    return properties?.length ? this.pros.addressHomekeeperPriorities(properties.map(({ id }) => id)) : null;
  });
  /** A priority list without pros, which `places` leaves out. All such lists are made alike, so one is enough. */
  private readonly otherList = query(() => {
    const places = this.places.data();
    const isOther = (address: number, category: number) =>
      !places?.some(
        ({ address_id, service_type }) => address_id === address && service_type?.id === category,
      );
    for (const { id } of (places && this.properties.data()) ?? []) {
      const category = this.categories.data()?.find((other) => isOther(id, other.id));
      if (category) return this.pros.priorityList(category.id, id);
    }
    return null;
  });
  protected readonly reads = together(this.properties, this.categories, this.places, this.otherList);
  /** Whether any list searches for new pros. */
  protected readonly isOn = computed(() => {
    if (this.reads.pending() || this.reads.error()) return undefined;
    const other = this.otherList.data();
    return (
      this.places.data()?.some(({ object }) => !object?.first_name) ||
      (!!other && checkIfAllowsNewPros(other))
    );
  });
  protected readonly enableFindNewPros = linkedSignal(() => !!this.isOn());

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
