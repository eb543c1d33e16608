import {
  afterNextRender,
  Component,
  effect,
  type ElementRef,
  inject,
  untracked,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { AgentAnswers } from '../agent-answers';
import { Camera } from '../devices/camera';
import { Microphone } from '../devices/microphone';
import { SpeechPlayer } from '../devices/speech-player';
import { GeminiLiveService } from '../live/gemini-live-service';
import { VoiceExchange } from '../voice-exchange';
import { VoiceMode } from '../voice-mode';
import { VoiceVisit } from '../voice-visit';
import { SoundBarsComponent } from './sound-bars-component';

/** The bar above the chat's box. The voice visit and its devices last as long as this bar. */
@Component({
  selector: 'app-voice-controls',
  imports: [ImageComponent, SoundBarsComponent, TranslatePipe],
  providers: [AgentAnswers, Camera, Microphone, SpeechPlayer, VoiceExchange, VoiceVisit],
  templateUrl: './voice-controls-component.html',
  styleUrl: './voice-controls-component.scss',
})
export class VoiceControlsComponent {
  private readonly video = viewChild<ElementRef<HTMLVideoElement>>('video');
  protected readonly camera = inject(Camera);
  protected readonly live = inject(GeminiLiveService);
  protected readonly mode = inject(VoiceMode);
  protected readonly visit = inject(VoiceVisit);

  constructor() {
    afterNextRender(() => void this.visit.start());
    effect((onCleanup) => {
      const video = this.video()?.nativeElement;
      if (video && this.live.isConnected()) onCleanup(untracked(() => this.camera.streamFrames(video)));
    });
  }
}
