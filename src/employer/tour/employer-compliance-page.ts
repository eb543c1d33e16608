import { Component } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SAMPLE_PEOPLE } from './sample-people';
import { SampleTableComponent } from './sample-table-component';
import { TourFrameComponent } from './tour-frame-component';

/** A sample of a compliance report, the same for every account. */
@Component({
  selector: 'app-employer-compliance-page',
  imports: [CardComponent, ImageComponent, SampleTableComponent, TourFrameComponent, TranslatePipe],
  templateUrl: './employer-compliance-page.html',
  styleUrls: ['../employer-page.scss', './employer-compliance-page.scss'],
})
export class EmployerCompliancePage {
  protected readonly columns = [
    'Employee',
    'Employee Confirmed Workspace',
    'Cleaner Confirmed Cleaning',
    ' ',
  ];
  protected readonly rows = SAMPLE_PEOPLE.map(({ name, hasConfirmed }) => [
    name,
    hasConfirmed ? 'Yes' : 'No',
    'Yes',
    'View',
  ]);
}
