import { Component, computed, inject, signal, untracked } from '@angular/core';
import { type ToDoAnswer, ToDosProvider } from '~/checklists/shared/to-dos-provider';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { errorMessage } from '~/core/http/api-error';
import { AwsService } from '~/core/media/aws-service';
import { CameraProvider } from '~/core/media/camera-provider';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import { generateUniqueId } from '~/core/window/generate-unique-id';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { FileUploadComponent } from '~/ui-kit/elements/file-upload/file-upload-component';
import type { PickedMedia } from '~/ui-kit/elements/file-upload/picked-media';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { type AnswerField, newestAnswers, toDoForm } from './to-do-form';

const CAMERA_OPTIONS = {
  quality: 85,
  targetWidth: 1080,
  targetHeight: 1080,
  correctOrientation: true,
  saveToGallery: true,
};

/** Lets the customer enter all answers of a job's checklist at once. Parameters: `jobId`, `nextPage`. */
@Component({
  selector: 'app-input-to-dos-page',
  imports: [
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    ErrorMessageComponent,
    FileUploadComponent,
    FormDirective,
    ImageComponent,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
    RadioButtonComponent,
    TextareaComponent,
  ],
  templateUrl: './input-to-dos-page.html',
  styleUrl: './input-to-dos-page.scss',
})
export class InputToDosPage {
  private readonly aws = inject(AwsService);
  private readonly camera = inject(CameraProvider);
  private readonly confirmService = inject(ConfirmService);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly toDosProvider = inject(ToDosProvider);
  private readonly util = inject(UtilService);

  private readonly jobId = Number(this.params.get('jobId'));
  protected readonly isNativeMobile = this.util.isCordova();
  protected readonly marks = [
    { value: 'not_performed', viewValue: 'Not Done' },
    { value: 'performed', viewValue: 'Done' },
  ];
  protected readonly stored = query(() =>
    this.jobId ? this.toDosProvider.getToDosForPastJob(this.jobId) : null,
  );
  // The form is filled only once, with fresh data. A later read must not remove what the person has entered.
  private hasFilled = false;
  private readonly isReady = computed(
    () => (this.hasFilled ||= !!this.stored.data() && !this.stored.fetching()),
  );
  protected readonly rooms = computed(() =>
    this.isReady()
      ? untracked(this.stored.data)?.map((room) => ({ ...room, forms: room.todos.map(toDoForm) }))
      : undefined,
  );
  protected readonly failure = signal('');

  constructor() {
    if (!this.jobId) void inject(CustomNavController).navigateRoot('past-jobs');
  }

  protected readonly saveChanges = async () => {
    this.failure.set('');
    try {
      await this.toDosProvider.updateInputedToDos({ to_dos: await this.buildPayload() }, this.jobId);
      await this.panel.leavePage(this.params, { backPage: this.params.get<string>('nextPage') });
    } catch (error) {
      this.failure.set(errorMessage(error));
      this.util.showError(errorMessage(error), 10_000);
    }
  };

  protected takeCustomToDoPhoto(field: AnswerField): () => Promise<void> {
    return async () => {
      const photo = await this.camera.takeCustomToDoPhoto(CAMERA_OPTIONS);
      if (photo?.dataUrl) this.uploadCustomToDoPhoto(field, [{ url: photo.dataUrl, mediaType: 'photo' }]);
    };
  }

  protected uploadCustomToDoPhoto(field: AnswerField, added: PickedMedia[]): void {
    field.photos.update((photos) => [...photos, ...added]);
  }

  protected async removeCustomToDoPhoto(field: AnswerField, image: PickedMedia): Promise<void> {
    await this.confirmService.confirm({
      title: 'Remove Photo',
      body: 'Are you sure you want to remove this photo?',
      backText: 'Cancel',
      confirmText: 'Remove',
      isDestructive: true,
      confirmAction: () => field.photos.update((photos) => photos.filter((photo) => photo !== image)),
    });
  }

  private async buildPayload(): Promise<ToDoAnswer[]> {
    await this.stored.refetch();
    const toDos = (this.stored.data() ?? []).flatMap(({ todos }) => todos);
    const now = new Map(toDos.map((toDo) => [toDo.id, toDoForm(toDo)]));
    const forms = (this.rooms() ?? []).flatMap(({ forms }) => forms);
    return Promise.all(
      forms
        .map((form) => newestAnswers(form, now.get(form.toDo.id)))
        .map(async ({ toDo, performance, fields }) => ({
          task_id: toDo.id,
          performance: performance.value,
          job_task_options: await Promise.all(fields.map((field) => this.answerOf(field))),
        })),
    );
  }

  private async answerOf(field: AnswerField) {
    const { id } = field.option;
    const value = await field.value(async ({ url, file, exif }, position) => {
      // The random id keeps a new photo from getting the key of a stored one.
      const key = `inputtedToDos/addressTask/${id}/${position}-${generateUniqueId()}`;
      return (await this.aws.uploadImageToS3(url ?? '', key, file, exif)).Location;
    });
    return { id, value };
  }
}
