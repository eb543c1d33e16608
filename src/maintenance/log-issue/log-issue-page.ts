import { Component, computed, DestroyRef, effect, inject, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { SingleCreation } from '~/core/data/single-creation';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { parseAddressList } from '~/properties/shared/property-names';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ReportIssueService } from '../shared/report-issue-service';
import { TaskPhotoUpload } from '../task-photo-upload';
import { taskIdentity } from '../shared/task-words';
import { TaskWrites } from '../shared/task-writes';
import { type IssueKind, typeIdOf } from '../type-ids';

const KINDS: readonly { kind: IssueKind; label: string }[] = [
  { kind: 'damage', label: 'Damage' },
  { kind: 'low_inventory', label: 'Low Inventory' },
  { kind: 'pest_report', label: 'Pest Report' },
  { kind: 'utility_issue', label: 'Utility Issue' },
  { kind: 'other', label: 'Other' },
];

/** What was entered, kept in `PageParams`: a phone may end the page while a photo is taken. */
interface Begun {
  addressId?: number;
  kind?: IssueKind;
  description: string;
  photos: { photo_url: string }[];
}

/**
 * Records a problem as a task: property, kind, description. Parameters, all optional: `addressId`, `addressFilter`
 * (the properties to offer), `homekeeperJobId`.
 */
@Component({
  selector: 'app-log-issue-page',
  imports: [
    ButtonComponent,
    CardButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    SelectComponent,
    TextComponent,
    TextareaComponent,
    TranslatePipe,
  ],
  templateUrl: './log-issue-page.html',
})
export class LogIssuePage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly queries = inject(QueryClient);
  private readonly reports = inject(ReportIssueService);
  private readonly writes = inject(TaskWrites);
  private readonly upload = inject(TaskPhotoUpload);
  private readonly navCtrl = inject(CustomNavController);
  private readonly lifetime = inject(DestroyRef);
  private readonly creation = new SingleCreation(this.reports.issueReports, (task) => [
    ...taskIdentity(task),
    task.issue_report_type?.id,
  ]);
  private readonly begun = this.params.get<Begun>('begun');

  protected readonly properties = query(() => this.client.properties);
  protected readonly addressFilter = computed(() => {
    const properties = this.properties.data();
    if (!properties) return undefined;
    const passed = this.params.get<{ value: unknown; viewValue: string }[]>('addressFilter');
    if (!passed) return parseAddressList(properties);
    // Leaves out "All Properties", with which the lists of other screens begin.
    return properties.some(({ id }) => id === Number(passed[0]?.value)) ? passed : passed.slice(1);
  });

  protected readonly kinds = KINDS;
  protected readonly addressId = signal(this.begun?.addressId ?? this.params.get<number>('addressId'));
  protected readonly type = signal(KINDS.find(({ kind }) => kind === this.begun?.kind));
  protected readonly attachments = signal(this.begun?.photos ?? []);

  protected readonly address = new FormControl<unknown>(null, Validators.required);
  protected readonly addressStep = new Submission(new FormGroup({ address: this.address }), () => ({
    address: this.addressFilter()?.[0]?.value,
  }));
  protected readonly description = new FormControl(this.begun?.description ?? '', {
    nonNullable: true,
    validators: [Validators.required, CustomValidators.notBlank],
  });
  protected readonly submission = new Submission(new FormGroup({ description: this.description }));
  private readonly typed = toSignal(this.description.valueChanges, {
    initialValue: this.description.value,
  });
  private readonly keeping = effect(() => {
    const begun: Begun = {
      addressId: this.addressId(),
      kind: this.type()?.kind,
      description: this.typed(),
      photos: this.attachments(),
    };
    untracked(() => this.params.setEntered({ begun }));
  });

  constructor() {
    if (this.begun?.description) this.description.markAsDirty();
  }

  protected readonly selectAddress = this.addressStep.action(() =>
    this.addressId.set(Number(this.address.value)),
  );

  protected readonly send = this.submission.action(async () => {
    const kind = this.type()?.kind ?? 'other';
    const task = {
      address_id: this.addressId(),
      homekeeper_job_id: this.params.get<number>('homekeeperJobId') ?? null,
      issue_report_type_id:
        typeIdOf(kind) ?? typeIdOf(kind, await this.queries.fetch(this.reports.issueReportTypes)),
      description: this.description.value,
      issue_report_photos: this.attachments(),
    };
    const { address_id, issue_report_type_id, description } = task;
    await this.creation.save([...taskIdentity(task), issue_report_type_id], {
      create: () => this.writes.reportIssue(task),
      update: async (id) => {
        await this.writes.matchPhotos(id, task.issue_report_photos);
        return this.writes.updateIssueReport(id, { address_id, issue_report_type_id, description });
      },
    });
    // Forgets the input: the next issue starts empty.
    this.keeping.destroy();
    this.params.set({ begun: undefined });
    if (!this.lifetime.destroyed) await this.navCtrl.navigateForward('maintenance');
  });

  protected readonly addAttachment = pressAction(async () => {
    const { photo_url } = await this.upload.addAttachment();
    this.attachments.update((photos) => [...photos, { photo_url }]);
  }, this.submission.error);

  protected removeAttachment(index: number): void {
    this.attachments.update((photos) => photos.toSpliced(index, 1));
  }
}
