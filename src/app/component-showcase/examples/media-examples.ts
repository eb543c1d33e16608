import { Component, inject } from '@angular/core';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { ImageGalleryDirective } from '~/ui-kit/layout/image-viewer/image-gallery-directive';
import { ImageViewerDirective } from '~/ui-kit/layout/image-viewer/image-viewer-directive';
import { VideoComponent } from '~/ui-kit/layout/video/video-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import { ShowcaseState } from '../showcase-state';
import source from './media-examples.html' with { loader: 'text' };

@Component({
  imports: [
    ExampleComponent,
    ExampleGroupComponent,
    ImageComponent,
    ImageGalleryDirective,
    ImageViewerDirective,
    RowComponent,
    VideoComponent,
  ],
  templateUrl: './media-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class MediaExamples {
  protected readonly showcase = inject(ShowcaseState);
}
