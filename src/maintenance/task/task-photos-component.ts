import { Component, inject, input, output } from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { PickCancelled } from '~/core/media/file-picker-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { photoAddress, TaskPhotoUpload } from '../task-photo-upload';
import type { TaskSubject } from './task-subject';

@Component({
  selector: 'app-task-photos',
  imports: [TextComponent, TranslatePipe],
  template: `
    <div class="heading">
      @if (subject().photos().length) {
        <h2 class="header-inline">{{ 'Photos' | translate }}</h2>
      }
      <vesk-text class="link" actionBody="Add Photo" (action)="addAttachment()" />
    </div>
    @for (photo of subject().photos(); track photo.photo_url + $index) {
      <img [src]="photoAddress(photo)" [alt]="photo.description || ('Photo' | translate)" />
      <vesk-text class="red text-center" actionBody="remove" (action)="removeAttachment($index)" />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 8px;
    }

    .heading {
      display: flex;
      align-items: center;
      justify-content: space-between;
    }

    h2 {
      margin: 0;
    }

    img {
      width: 100%;
      border-radius: var(--vesk-radius-sm);
    }
  `,
})
export class TaskPhotosComponent {
  private readonly upload = inject(TaskPhotoUpload);

  readonly subject = input.required<TaskSubject>();
  /** Why the last action has failed; empty when another action begins. */
  readonly problem = output<string>();

  protected readonly photoAddress = photoAddress;

  protected addAttachment(): Promise<void> {
    const subject = this.subject();
    return this.attempt(async () => subject.addPhoto(await this.upload.addAttachment()));
  }

  @Loading()
  protected removeAttachment(index: number): Promise<void> {
    return this.attempt(() => this.subject().removePhoto(index));
  }

  private async attempt(action: () => unknown): Promise<void> {
    this.problem.emit('');
    try {
      await action();
    } catch (error) {
      if (!(error instanceof PickCancelled)) this.problem.emit(errorMessage(error));
    }
  }
}
