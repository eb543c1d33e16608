import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import type { SelectItem } from '~/models/select-item';
import type { RemoteInspectionState, ToDoList } from '~/models/to-do-list';
import { HeaderSelectComponent } from '~/ui-kit/elements/header-select/header-select-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { ToggleComponent } from '~/ui-kit/layout/toggle/toggle-component';
import {
  type InspectionChoices,
  type InspectionMedia,
  type InspectionTime,
  inspectionChoices,
  inspectionState,
} from '../remote-inspection';
import { ChecklistSaves } from '../shared/checklist-saves';
import { ToDosProvider } from '../shared/to-dos-provider';
import { PendingValues } from './editing/pending-values';

const MESSAGE_TIME = 5000;

/** Sets whether pros take photos or videos on the jobs of a list, and when. Saves every change at once. */
@Component({
  selector: 'app-inspection-row',
  imports: [HeaderSelectComponent, ImageComponent, ToggleComponent, TranslatePipe],
  template: `
    <span class="name">
      <vesk-image class="no-margin" src="assets/svg/camera-outline.svg" width="18" />
      {{ 'Remote Inspection:' | translate }}
    </span>
    @if (choices(); as chosen) {
      <span class="phrase">
        @for (part of phrase(); track part) {
          @switch (part) {
            @case ('{media}') {
              <vesk-header-select
                [items]="mediaItems"
                [selectedValue]="chosen.media"
                (optionChange)="save({ media: $event, time: chosen.time })"
              />
            }
            @case ('{time}') {
              <vesk-header-select
                [items]="timeItems"
                [selectedValue]="chosen.time"
                (optionChange)="save({ media: chosen.media, time: $event })"
              />
            }
            @default {
              {{ part }}
            }
          }
        }
      </span>
    }
    <span class="switch">
      @if (!choices()) {
        <span class="helper-inline">{{ 'OFF' | translate }}</span>
      }
      <vesk-toggle
        #toggle
        label="Remote Inspection"
        [toggled]="!!choices()"
        (toggleChanged)="toggleRemoteInspection(toggle)"
      />
    </span>
  `,
  styleUrl: './inspection-row-component.scss',
})
export class InspectionRowComponent {
  private readonly toDos = inject(ToDosProvider);
  private readonly saves = inject(ChecklistSaves);

  readonly list = input.required<ToDoList>();
  readonly hasToDos = input.required<boolean>();

  protected readonly mediaItems: SelectItem<InspectionMedia>[] = [
    { viewValue: 'Photos', value: 'photos' },
    { viewValue: 'Videos', value: 'videos' },
  ];
  protected readonly timeItems: SelectItem<InspectionTime>[] = [
    { viewValue: 'Before & After', value: 'before_and_after' },
    { viewValue: 'Before', value: 'before' },
    { viewValue: 'After', value: 'after' },
  ];

  /** The parts of the sentence. Each language has its own place for the two choices. */
  protected readonly phrase = computed(() =>
    translate('Take {media} {time} Job')
      .split(/(\{\w+\})/)
      .filter((part) => part.trim()),
  );

  /** The choices that come back when the inspection is switched on again. */
  private lastChoices: InspectionChoices = { media: 'photos', time: 'before_and_after' };
  private readonly pending = new PendingValues<RemoteInspectionState>();
  protected readonly choices = computed(() =>
    inspectionChoices(this.pending.get(this.list().id) ?? this.list().before_after_photos_state),
  );

  protected async toggleRemoteInspection(toggle: ToggleComponent): Promise<void> {
    const choices = this.choices();
    if (choices) {
      this.lastChoices = choices;
      return this.save(null);
    }
    if (this.hasToDos()) return this.save(this.lastChoices);
    toggle.showSaved();
    this.saves.complain(
      'Please add at least one checklist item before enabling remote inspection.',
      MESSAGE_TIME,
    );
  }

  protected save(choices: InspectionChoices | null): Promise<void> {
    const { id } = this.list();
    const state = inspectionState(choices);
    const write = () => this.toDos.updateListBeforeAfterPhotos(id, state);
    const saving = this.saves.save(write, 'Failed to update remote inspection setting.', MESSAGE_TIME);
    return this.pending.show(id, state, saving);
  }
}
