import { Component } from '@angular/core';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DragDropItemDirective } from '~/ui-kit/layout/drag-drop/drag-drop-item-directive';
import { DragDropListComponent } from '~/ui-kit/layout/drag-drop/drag-drop-list-component';
import { DragHandleDirective } from '~/ui-kit/layout/drag-drop/drag-handle-directive';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './drag-drop-examples.html' with { loader: 'text' };

@Component({
  imports: [
    CardComponent,
    DragDropItemDirective,
    DragDropListComponent,
    DragHandleDirective,
    ExampleComponent,
    ExampleGroupComponent,
    ImageComponent,
    RowComponent,
    TextComponent,
  ],
  templateUrl: './drag-drop-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class DragDropExamples {
  protected readonly rooms = ['Kitchen', 'Bedroom', 'Patio'];
  protected readonly toDos = ['Change the sheets', 'Empty the fridge', 'Water the plants'];
  protected readonly approved = ['Ana Ruiz', 'Lee Sanders'];
  protected readonly blocked: string[] = [];

  protected log(list: string[]): void {
    console.log('Drag drop event:', list);
  }
}
