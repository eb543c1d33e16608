import { Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { RowImport } from '~/core/csv/row-import';
import { RowProblem } from '~/core/csv/row-problem';
import { DatepickerComponent } from '~/ui-kit/elements/datepicker/datepicker-component';
import { DaterangePickerComponent } from '~/ui-kit/elements/daterange/daterange-picker-component';
import { FileUploadComponent } from '~/ui-kit/elements/file-upload/file-upload-component';
import type { PickedMedia } from '~/ui-kit/elements/file-upload/picked-media';
import { HeaderDatepickerComponent } from '~/ui-kit/elements/header-datepicker/header-datepicker-component';
import { RowImportComponent } from '~/ui-kit/layout/row-import/row-import-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import { ShowcaseState } from '../showcase-state';
import source from './date-and-file-examples.html' with { loader: 'text' };

@Component({
  imports: [
    DatepickerComponent,
    DaterangePickerComponent,
    ExampleComponent,
    ExampleGroupComponent,
    FileUploadComponent,
    HeaderDatepickerComponent,
    RowImportComponent,
  ],
  templateUrl: './date-and-file-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class DateAndFileExamples {
  protected readonly showcase = inject(ShowcaseState);

  protected readonly range = new FormGroup({
    customStringSelect: new FormControl('all_time'),
    start: new FormControl<Date | string | null>(null),
    end: new FormControl<Date | string | null>(null),
  });
  protected readonly photos = signal<PickedMedia[]>([
    { url: this.showcase.samplePictures[0], mediaType: 'photo', uploadedBy: 'Ana', category: 'Kitchen' },
  ]);

  protected readonly people = new RowImport<{ name: string; email: string }>({
    columns: ['Name', 'Email'],
    example: [['Ana Ruiz', 'ana@example.com']],
    texts: {
      running: 'Importing people.',
      ready: () => '{count} people ready to be added!',
      skipped: () => 'Skipped adding {count} people',
      nothingReady: 'Nothing can be added.',
      toAdd: 'To Add:',
      present: new RowProblem('Already Added', 'These are there already:'),
      repeated: new RowProblem('Duplicate Rows', 'These repeat an earlier row:'),
    },
    describe: ({ email }) => [{ label: 'Email:', value: email }],
    read: ([name = '', email = '']) => ({ name, email }),
    findPresent:
      async () =>
      ({ email }) =>
        email === 'ana@example.com',
    repeats: (person, earlier) => person.email === earlier.email,
    create: async (person) => console.log('Created:', person),
  });

  protected add(picked: PickedMedia[]): void {
    this.photos.update((photos) => [...photos, ...picked.filter(({ mediaType }) => mediaType === 'photo')]);
  }

  protected remove(index: number): void {
    this.photos.update((photos) => photos.toSpliced(index, 1));
  }
}
