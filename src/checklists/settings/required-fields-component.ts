import { Component, model } from '@angular/core';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';

/** The switch that keeps pros from finishing a job while custom fields of its list are empty. */
@Component({
  selector: 'app-required-fields',
  imports: [ImageComponent, TextComponent, ToggleComponent],
  template: `
    <div class="switch">
      <vesk-image class="no-margin" width="20" src="assets/img/checklist.svg" />
      <vesk-text header="Require Custom Fields" />
      <vesk-toggle label="Require Custom Fields" [toggled]="isOn()" (toggleChanged)="isOn.set($event)" />
    </div>
    <vesk-text
      secondaryBody="Require the pro to enter inputs into all your custom fields to complete the job. If disabled the pro will not be required to enter any inputs but will see an alert if they are skipping any fields you indicated are required."
    />
  `,
  styleUrl: './switch.scss',
})
export class RequiredFieldsComponent {
  readonly isOn = model.required<boolean>();
}
