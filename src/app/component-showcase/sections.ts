import type { Type } from '@angular/core';
import { ButtonExamples } from './examples/button-examples';
import { CardExamples } from './examples/card-examples';
import { ChoiceFieldExamples } from './examples/choice-field-examples';
import { CarouselExamples } from './examples/carousel-examples';
import { ColorPickerExamples } from './examples/color-picker-examples';
import { DateAndFileExamples } from './examples/date-and-file-examples';
import { DisplayExamples } from './examples/display-examples';
import { FormExamples } from './examples/form-examples';
import { DragDropExamples } from './examples/drag-drop-examples';
import { MapExamples } from './examples/map-examples';
import { MediaExamples } from './examples/media-examples';
import { ModalExamples } from './examples/modal-examples';
import { NavigationExamples } from './examples/navigation-examples';
import { PictureExamples } from './examples/picture-examples';
import { RowExamples } from './examples/row-examples';
import { SearchExamples } from './examples/search-examples';
import { TextExamples } from './examples/text-examples';
import { TextFieldExamples } from './examples/text-field-examples';

/** The sections of the page in their order, each with its files of examples. */
const ALL_SECTIONS: { heading: string; examples: Type<unknown>[] }[] = [
  { heading: 'Form Components', examples: [TextFieldExamples, ChoiceFieldExamples, DateAndFileExamples] },
  { heading: 'Button Components', examples: [ButtonExamples] },
  { heading: 'Card Components', examples: [CardExamples] },
  { heading: 'Table Component', examples: [] },
  { heading: 'Stepper Component', examples: [] },
  { heading: 'Carousel Component', examples: [CarouselExamples] },
  { heading: 'Drag & Drop Components', examples: [DragDropExamples] },
  { heading: 'Utility Components', examples: [DisplayExamples, TextExamples, PictureExamples] },
  { heading: 'Modal Components', examples: [ModalExamples] },
  { heading: 'FAB Components', examples: [] },
  { heading: 'Layout Components', examples: [RowExamples] },
  { heading: 'Specialized Components', examples: [MapExamples] },
  { heading: 'Form Layout Components', examples: [FormExamples] },
  { heading: 'Search and Navigation', examples: [SearchExamples, NavigationExamples] },
  { heading: 'Specialized Components', examples: [MapExamples, MediaExamples] },
  { heading: 'Form Layout Components', examples: [] },
  { heading: 'Search and Navigation', examples: [NavigationExamples] },
  { heading: 'Tag and Badge Components', examples: [] },
  { heading: 'Color Picker', examples: [ColorPickerExamples] },
  { heading: 'Wrapper Components', examples: [] },
  { heading: 'Specialized UI Components', examples: [] },
  { heading: 'Bar Component', examples: [] },
  { heading: 'Translations Component', examples: [] },
];

export const SECTIONS = ALL_SECTIONS.filter(({ examples }) => examples.length);
