import { FormControl, FormGroup } from '@angular/forms';
import { type Observable, merge } from 'rxjs';
import type {
  AgentInstructions,
  AgentSettings,
  AgentTriggerSettings,
  AgentUserSettings,
} from '../agent-settings';
import { specialTriggerFields } from './trigger-fields';

const control = <T>(value: T) => new FormControl<T>(value, { nonNullable: true });

function instructionsGroup(stored: Partial<AgentInstructions> | undefined) {
  return new FormGroup({
    instructions: control(stored?.instructions ?? ''),
    block_actions: control(stored?.block_actions ?? []),
  });
}

function triggerItem(key: string, title: string, stored: AgentTriggerSettings | undefined) {
  return {
    key,
    title,
    enabled: control(stored?.enabled ?? null),
    instructions: instructionsGroup(stored),
    fields: (specialTriggerFields.get(key) ?? []).map((field) => ({
      ...field,
      control: control(stored?.input_values?.[field.name] ?? field.defaultValue),
    })),
  };
}

/** The settings of one agent while they are edited. */
export class AgentForm {
  readonly enabled;
  readonly global;
  readonly triggerItems;
  /** The settings when the person began, or at the last save. */
  saved: AgentUserSettings;
  /** Emits when the person has changed something. */
  readonly changes: Observable<unknown>;

  constructor(readonly agent: AgentSettings) {
    const { enabled, global, triggers } = agent.user_settings;
    this.enabled = control(enabled === true);
    this.global = instructionsGroup(global);
    this.triggerItems = agent.allowed_triggers.map(({ key, title }) =>
      triggerItem(key, title, triggers?.[key]),
    );
    const ofTriggers = this.triggerItems.flatMap(({ enabled, instructions, fields }) => [
      enabled,
      instructions,
      ...fields.map(({ control }) => control),
    ]);
    this.changes = merge(
      ...[this.enabled, this.global, ...ofTriggers].map(({ valueChanges }) => valueChanges),
    );
    this.saved = this.settings();
  }

  /** The whole settings, as they are saved: with the fields of unticked triggers, too. */
  settings(): AgentUserSettings {
    const triggers = this.triggerItems.map(({ key, enabled, instructions, fields }) => {
      const input_values = Object.fromEntries(fields.map(({ name, control }) => [name, control.value]));
      return [
        key,
        { enabled: enabled.value, ...instructions.getRawValue(), ...(fields.length > 0 && { input_values }) },
      ] as const;
    });
    return {
      enabled: this.enabled.value,
      global: this.global.getRawValue(),
      triggers: Object.fromEntries(triggers),
    };
  }
}
