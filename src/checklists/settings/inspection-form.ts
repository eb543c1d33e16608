import { signal } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import type { RemoteInspectionState } from '~/models/to-do-list';
import {
  inspectionChoices,
  type InspectionMedia,
  inspectionState,
  type InspectionTime,
} from '../remote-inspection';

/** The person's choices for the remote inspection. `<app-inspection-fields>` shows them. */
export class InspectionForm {
  readonly isOn = signal(false);
  readonly media = new FormControl<InspectionMedia | null>(null, Validators.required);
  readonly time = new FormControl<InspectionTime | null>(null, Validators.required);

  fill(state: string | null): void {
    const choices = inspectionChoices(state);
    this.isOn.set(!!choices);
    this.media.reset(choices?.media);
    this.time.reset(choices?.time);
  }

  /** The state to save; null if the inspection is on and a choice is missing. */
  state(): RemoteInspectionState | null {
    const [media, time] = [this.media.value, this.time.value];
    if (!this.isOn()) return inspectionState(null);
    return media && time && inspectionState({ media, time });
  }
}
