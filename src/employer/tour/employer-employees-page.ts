import { Component } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { SAMPLE_PEOPLE } from './sample-people';
import { SampleTableComponent } from './sample-table-component';
import { TourFrameComponent } from './tour-frame-component';

/** The employees of the sample portal. */
@Component({
  selector: 'app-employer-employees-page',
  imports: [SampleTableComponent, TourFrameComponent, TranslatePipe],
  template: `
    <app-tour-frame heading="Employees">
      <p class="text-center supporting">
        {{
          'Integrate with an HRIS system if you want to sync your list of employees into VESK for easier management.'
            | translate
        }}
      </p>
      <app-sample-table [columns]="columns" [texts]="rows" />
    </app-tour-frame>
  `,
  styleUrl: '../employer-page.scss',
})
export class EmployerEmployeesPage {
  protected readonly columns = ['Employee', 'Credit Balance', 'Credit Used', 'Status', ' '];
  protected readonly rows = SAMPLE_PEOPLE.map(({ name, balance, used, isActive }) => [
    name,
    balance,
    used,
    isActive ? 'Active' : 'Inactive',
    'Edit',
  ]);
}
