import { Component, computed, input, signal } from '@angular/core';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { HeaderSelectComponent } from '~/ui-kit/elements/header-select/header-select-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import type { AgentForm } from './agent-form';

const asItem = ({ key, title }: { key: string; title: string }) => ({ value: key, viewValue: title });

/** What starts an agent, and what it is to do then. */
@Component({
  selector: 'app-agent-instructions',
  imports: [
    CardComponent,
    CheckboxComponent,
    HeaderSelectComponent,
    ImageComponent,
    SelectComponent,
    TextComponent,
    TextareaComponent,
  ],
  templateUrl: './agent-instructions-component.html',
  styleUrl: './agent-instructions-component.scss',
})
export class AgentInstructionsComponent {
  readonly form = input.required<AgentForm>();

  protected readonly selectedTrigger = signal('all');
  protected readonly triggerSelectItems = computed(() => [
    { value: 'all', viewValue: 'All Triggers' },
    ...this.form().triggerItems.map(asItem),
  ]);
  protected readonly blockedActionItems = computed(() => this.form().agent.allowed_actions.map(asItem));
  protected readonly shownInstructions = computed(() => {
    const { triggerItems, global } = this.form();
    return (triggerItems.find(({ key }) => key === this.selectedTrigger())?.instructions ?? global).controls;
  });
}
