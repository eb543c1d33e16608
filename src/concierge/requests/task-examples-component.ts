import { Component } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';

/** Examples of tasks for the concierge. The component's content introduces them. */
@Component({
  selector: 'app-task-examples',
  imports: [TranslatePipe],
  template: `
    <p class="secondary-body-inline">
      <ng-content />
      {{
        'Our AI and concierge teams will figure out how to get it done for you. We accept anything relating to coordinate cleaning and maintenance at your properties.'
          | translate
      }}
    </p>
    <b class="body-inline">{{ 'Examples:' | translate }}</b>
    <ul class="secondary-body-inline">
      <li>{{ 'Can you add this checklist to my account?' | translate }}</li>
      <li>
        {{
          'Can you set up 3 vendors to come and clean the carpets, complete a regular cleaning, and complete an inspection?'
            | translate
        }}
      </li>
    </ul>
  `,
  styleUrl: './requests.scss',
  host: { class: 'close' },
})
export class TaskExamplesComponent {}
