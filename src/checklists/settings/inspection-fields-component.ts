import { Component, input } from '@angular/core';
import type { SelectItem } from '~/models/select-item';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import type { InspectionMedia, InspectionTime } from '../remote-inspection';
import type { InspectionForm } from './inspection-form';

/** The switch of the remote inspection with its two questions, inside a `veskForm`. */
@Component({
  selector: 'app-inspection-fields',
  imports: [DividerComponent, ImageComponent, RadioButtonComponent, TextComponent, ToggleComponent],
  template: `
    @let form = inspection();
    <div class="switch">
      <vesk-image class="no-margin" width="20" src="assets/img/camera.svg" />
      <vesk-text header="Remote Inspection" />
      <vesk-toggle
        label="Remote Inspection"
        [toggled]="form.isOn()"
        (toggleChanged)="form.isOn.set($event)"
      />
    </div>
    <vesk-text
      secondaryBody="Require pros to provide photos or videos so that you can remotely inspect each job."
    />
    @if (form.isOn()) {
      <vesk-divider />
      <vesk-radio-button
        label="How would you like your pro to visually inspect?"
        errorMessage="Please select how to inspect."
        [items]="media"
        [form]="form.media"
      />
      <vesk-radio-button
        label="When would you like them to inspect?"
        errorMessage="Please select when to inspect."
        [items]="times"
        [form]="form.time"
      />
    }
  `,
  styleUrl: './switch.scss',
})
export class InspectionFieldsComponent {
  readonly inspection = input.required<InspectionForm>();

  protected readonly media: SelectItem<InspectionMedia>[] = [
    { viewValue: 'Photos', value: 'photos' },
    { viewValue: 'Videos', value: 'videos' },
  ];
  protected readonly times: SelectItem<InspectionTime>[] = [
    { viewValue: 'Before and after the job', value: 'before_and_after' },
    { viewValue: 'Before the job', value: 'before' },
    { viewValue: 'After the job', value: 'after' },
  ];
}
