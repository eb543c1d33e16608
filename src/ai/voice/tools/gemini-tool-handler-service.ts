import { inject, Injectable } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { errorMessage } from '~/core/http/api-error';
import { translate } from '~/core/translation/translation-service';
import { textOf, type ToolArguments } from './tool-arguments';

const PROFILE_LABELS = { first_name: 'First Name', last_name: 'Last Name', email: 'Email', phone: 'Phone' };

const toPassOn = (text: string) => `${text} Please inform the user.`;

/** Answers the tool calls that need neither the conversation nor the chat's screen. */
@Injectable({ providedIn: 'root' })
export class GeminiToolHandlerService {
  private readonly client = inject(ClientService);
  private readonly confirmService = inject(ConfirmService);

  async handleToolCall(name: string, args: ToolArguments): Promise<string> {
    // Not translated: it is for the model.
    switch (name) {
      case 'log_conversation':
        return 'logged';
      case 'update_profile':
        return toPassOn(await this.handleUpdateProfile(args));
      case 'add_address':
      case 'add_credit_card':
      case 'schedule_service':
        return toPassOn('This cannot be done by voice.');
      case 'show_alert':
        alert(textOf(args['message']));
        return toPassOn('Alert displayed successfully');
      case 'add_overlay':
      case 'highlight_object':
      case 'mark_objects':
      case 'clear_overlay':
        return toPassOn('Overlay container not found');
      default:
        return toPassOn(`Unknown tool: ${name}`);
    }
  }

  /** Asks the user first: a message from a pro or guest may have misled the model. */
  private async handleUpdateProfile(args: ToolArguments): Promise<string> {
    const given = Object.entries(PROFILE_LABELS)
      .map(([field, label]) => ({ field, label, value: textOf(args[field]) }))
      .filter(({ value }) => value);
    // Not translated: it is for the model.
    if (!given.length) return 'Failed to update profile: no new value was given.';
    try {
      const isConfirmed = await this.confirmService.confirm({
        title: 'Update your profile?',
        body: given.map(({ label, value }) => `${translate(label)}: ${value}`).join(' · '),
        icon: 'person-outline',
      });
      // Not translated: it is for the model.
      if (!isConfirmed) return 'User cancelled the profile update.';
      const profile = Object.fromEntries(given.map(({ field, value }) => [field, value]));
      await this.client.saveClientSettings({ profile });
    } catch (error) {
      console.error('[Gemini] Failed to update profile:', error);
      // Not translated: it is for the model.
      return `Failed to update profile: ${errorMessage(error, 'Unknown error').replace(/\.$/, '')}.`;
    }
    // Renews the names in the menu.
    await this.client.getMe().catch(() => undefined);
    // Not translated: it is for the model.
    return 'Profile was updated successfully.';
  }
}
