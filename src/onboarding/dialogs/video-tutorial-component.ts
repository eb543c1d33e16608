import { Component, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { DialogFrameComponent } from './dialog-frame-component';
import { frameAddress } from './frame-address';

/** Plays the video of a goal in a modal. Parameter: `videoUrl`. */
@Component({
  selector: 'vesk-video-tutorial',
  imports: [DialogFrameComponent, TranslatePipe],
  template: `
    <app-dialog-frame title="Video Tutorial">
      @if (video) {
        <iframe
          allow="autoplay; fullscreen"
          sandbox="allow-scripts allow-same-origin allow-presentation"
          [title]="'Video Tutorial' | translate"
          [src]="video"
        ></iframe>
      } @else {
        <p class="no-margin">{{ 'This link cannot be opened.' | translate }}</p>
      }
    </app-dialog-frame>
  `,
  styles: `
    iframe {
      width: 100%;
      height: 250px;
      border: 0;
      border-radius: 8px;
    }
  `,
})
export class VideoTutorialComponent {
  private readonly address = frameAddress(inject(PageParams).get<string>('videoUrl'));

  protected readonly video =
    this.address && inject(DomSanitizer).bypassSecurityTrustResourceUrl(this.address);
}
