import { Component, computed, inject, Injector, runInInjectionContext, untracked } from '@angular/core';
import { FormRecord } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { PageParams } from '~/core/navigation/page-params';
import { Handover } from '~/core/storage/handover';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import type { Address } from '~/models/address';
import { AccessNotes } from '~/properties/shared/access-notes/access-notes';
import { AccessNotesComponent } from '~/properties/shared/access-notes/access-notes-component';
import { AddressesService } from '~/properties/shared/addresses-service';
import { nameLine } from '~/properties/shared/property-lines';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { ChoiceCardComponent } from '~/ui-kit/layout/choice-card/choice-card-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import type { CreateConciergeActionParams } from '../create-concierge-action/create-concierge-action-params';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';

/** The changed fields, by the property's id. */
type Entered = Record<number, ReturnType<AccessNotes['fields']['changes']>>;
/** All input, kept in memory: photos are too large for the page's parameters, and door codes must stay off the disk. */
interface Left {
  entered: Entered;
  photos: ReadonlyMap<number, AccessNotes['photos']>;
}

const LEFT = 'access-notes';

/** Asks for every property how to park, get in and close up. */
@Component({
  selector: 'app-select-access-notes-option-onboarding',
  imports: [
    AccessNotesComponent,
    ButtonComponent,
    ChoiceCardComponent,
    FormDirective,
    LoadErrorComponent,
    StepFrameComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './select-access-notes-option-onboarding-component.html',
  styleUrl: './select-access-notes-option-onboarding-component.scss',
})
export class SelectAccessNotesOptionOnboardingComponent {
  private readonly injector = inject(Injector);
  private readonly client = inject(ClientService);
  private readonly addresses = inject(AddressesService);
  private readonly params = inject(PageParams);
  private readonly handover = inject(Handover);
  private readonly host = stepHost();

  protected readonly properties = query(() => this.client.detailedProperties);
  private readonly byId = computed(
    () => new Map(this.properties.data()?.map((property) => [property.id, property])),
  );
  private readonly list = computed(() => this.properties.data() ?? []);
  protected readonly rows = rowsInSight(this.list, { wide: 900, narrow: 900, buffer: 1 });
  protected readonly nameOf = nameLine;

  /** The notes by the property's id, for the properties that have been in sight. */
  private readonly notes = new Map<number, AccessNotes>();
  private readonly forms = new FormRecord<AccessNotes['form']>({});

  constructor() {
    const left = this.handover.take<Left>(LEFT);
    const kept = this.params.get<Entered>('entered');
    // People who return to this page find their input. If they open the step again, they start anew.
    if (kept) {
      for (const [id, lists] of left?.photos ?? []) this.notesOf(id, lists);
      for (const [id, changes] of Object.entries(left?.entered ?? kept))
        this.notesOf(Number(id)).fields.restore(changes);
    }
    keepEntered(this.forms, () => this.entered());
  }

  protected notesOf(id: number, photos?: AccessNotes['photos']): AccessNotes {
    const known = this.notes.get(id);
    if (known) return known;
    const stored = () => {
      const property = this.byId().get(id);
      return property && { ...property, ...parkingOf(property) };
    };
    const notes = untracked(() =>
      runInInjectionContext(this.injector, () => new AccessNotes(stored, photos)),
    );
    this.notes.set(id, notes);
    this.forms.addControl(String(id), notes.form, { emitEvent: false });
    return notes;
  }

  protected async upload(): Promise<void> {
    // Keeps the input, since the page ends when another one covers it.
    const entered = this.entered();
    const photos = new Map([...this.notes].map(([id, notes]) => [id, notes.photos]));
    this.handover.hold(LEFT, { entered, photos } satisfies Left);
    this.params.setEntered({ entered: this.params.get('entered') ?? {} });
    const isEntered = Object.keys(entered).length > 0 || this.hasUnsavedPhotos();
    await this.host.open('createConciergeAction', {
      flow: 'selectAccessNotes',
      ...(isEntered && { unfinished: 'selectAccessNotes' }),
    } satisfies CreateConciergeActionParams);
  }

  protected readonly save = pressAction(async () => {
    try {
      for (const [id, notes] of this.notes) await notes.savePhotos(id);
    } finally {
      // If a photo fails, the notes are still saved.
      await this.saveNotes();
    }
    await this.host.finish('selectAccessNotes', 'Access notes saved successfully');
  });

  private async saveNotes(): Promise<void> {
    // Reads the properties again: a colleague may have changed the parking.
    await this.properties.refetch();
    const [changed, entered] = [this.changed(), this.entered()];
    const updates = this.list()
      .map((property) => ({ address_id: property.id, ...parkingOf(property), ...entered[property.id] }))
      .filter((update) => Object.keys(update).length > 1);
    if (!updates.length) return;
    await this.addresses.updateMany(updates);
    for (const { fields, changes } of changed) fields.markAsSaved(changes);
  }

  protected hasUnsavedPhotos(): boolean {
    return [...this.notes.values()].some((notes) => notes.hasUnsavedPhotos());
  }

  private entered(): Entered {
    return Object.fromEntries(this.changed().map(({ id, changes }) => [id, changes]));
  }

  private changed() {
    return [...this.notes]
      .map(([id, { fields }]) => ({ id, fields, changes: fields.changes() }))
      .filter(({ changes }) => Object.keys(changes).length > 0);
  }
}

/** Parking is saved as free if nobody has said anything about it. */
function parkingOf(property: Address): Pick<Address, 'paid_parking'> {
  return typeof property.paid_parking === 'boolean' ? {} : { paid_parking: false };
}
