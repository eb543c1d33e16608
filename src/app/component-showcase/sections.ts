import type { Type } from '@angular/core';
import { BookingFormExamples } from './examples/booking-form-examples';
import { ButtonExamples } from './examples/button-examples';
import { CardExamples } from './examples/card-examples';
import { CarouselExamples } from './examples/carousel-examples';
import { ChatExamples } from './examples/chat-examples';
import { ChoiceFieldExamples } from './examples/choice-field-examples';
import { ColorPickerExamples } from './examples/color-picker-examples';
import { DateAndFileExamples } from './examples/date-and-file-examples';
import { DisplayExamples } from './examples/display-examples';
import { DragDropExamples } from './examples/drag-drop-examples';
import { FabExamples } from './examples/fab-examples';
import { FormExamples } from './examples/form-examples';
import { HeaderExamples } from './examples/header-examples';
import { JobExamples } from './examples/job-examples';
import { LanguageExamples } from './examples/language-examples';
import { ListExamples } from './examples/list-examples';
import { MapExamples } from './examples/map-examples';
import { MediaExamples } from './examples/media-examples';
import { MenuExamples } from './examples/menu-examples';
import { ModalExamples } from './examples/modal-examples';
import { NavigationExamples } from './examples/navigation-examples';
import { OnboardingExamples } from './examples/onboarding-examples';
import { PictureExamples } from './examples/picture-examples';
import { RowExamples } from './examples/row-examples';
import { SearchExamples } from './examples/search-examples';
import { SmallButtonExamples } from './examples/small-button-examples';
import { StatusExamples } from './examples/status-examples';
import { StepperExamples } from './examples/stepper-examples';
import { TableExamples } from './examples/table-examples';
import { TagExamples } from './examples/tag-examples';
import { TextExamples } from './examples/text-examples';
import { TextFieldExamples } from './examples/text-field-examples';
import { TimeExamples } from './examples/time-examples';
import { WrapperExamples } from './examples/wrapper-examples';

/** The sections of the page in their order, each with its files of examples. */
const ALL_SECTIONS: { heading: string; examples: Type<unknown>[] }[] = [
  { heading: 'Form Components', examples: [TextFieldExamples, ChoiceFieldExamples, DateAndFileExamples] },
  { heading: 'Button Components', examples: [ButtonExamples, SmallButtonExamples] },
  { heading: 'Card Components', examples: [CardExamples] },
  { heading: 'Table Component', examples: [TableExamples, ListExamples] },
  { heading: 'Stepper Component', examples: [StepperExamples] },
  { heading: 'Carousel Component', examples: [CarouselExamples] },
  { heading: 'Drag & Drop Components', examples: [DragDropExamples] },
  { heading: 'Utility Components', examples: [DisplayExamples, TextExamples, PictureExamples] },
  { heading: 'Modal Components', examples: [ModalExamples, OnboardingExamples] },
  { heading: 'FAB Components', examples: [FabExamples] },
  { heading: 'Layout Components', examples: [RowExamples] },
  { heading: 'Specialized Components', examples: [TimeExamples, MapExamples, MediaExamples, JobExamples] },
  { heading: 'Form Layout Components', examples: [FormExamples, BookingFormExamples] },
  { heading: 'Search and Navigation', examples: [SearchExamples, NavigationExamples, HeaderExamples] },
  { heading: 'Tag and Badge Components', examples: [TagExamples] },
  { heading: 'Color Picker', examples: [ColorPickerExamples] },
  { heading: 'Wrapper Components', examples: [WrapperExamples] },
  { heading: 'Specialized UI Components', examples: [MenuExamples, ChatExamples] },
  { heading: 'Bar Component', examples: [StatusExamples] },
  { heading: 'Translations Component', examples: [LanguageExamples] },
];

export const SECTIONS = ALL_SECTIONS.filter(({ examples }) => examples.length);
