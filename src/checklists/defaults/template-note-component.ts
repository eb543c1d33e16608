import { Component, computed, inject, input } from '@angular/core';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

/** Says which lists can be a default of the account's services, and links to the page of all defaults. */
@Component({
  selector: 'app-template-note',
  imports: [TextComponent],
  template: `
    <vesk-text [helper]="opening()" />&ngsp;<vesk-text
      class="link"
      body="list settings"
      (action)="goToListSettings()"
    />&ngsp;<vesk-text
      helper="page and make one of your lists a template to make it an account service default. The list cannot have rooms specific to an address to make it a template."
    />
  `,
})
export class TemplateNoteComponent {
  private readonly panel = inject(RightSidePanelService);

  readonly hasLists = input.required<boolean>();

  protected readonly opening = computed(() =>
    this.hasLists()
      ? 'Note: you can only make a template an account service default. Go to your'
      : "You haven't added any templates to make into account service defaults. Please go to the",
  );

  protected goToListSettings(): Promise<void> {
    return this.panel.navigateTo('list-settings');
  }
}
