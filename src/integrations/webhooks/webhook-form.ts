import { computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { CustomValidators } from '~/core/forms/custom-validators';
import { Submission } from '~/core/forms/submission';
import { Viewer } from '~/core/session/viewer';
import { pressAction } from '~/core/util/press-action';
import type { SelectItem } from '~/models/select-item';
import { TeamService } from '~/users/shared/team-service';
import type { NewWebhook, Webhook, WebhookChannel } from '../shared/webhooks/webhook';
import { WebhooksService } from '../shared/webhooks/webhooks-service';

const ALL_GROUPS = 0;

/** The input for a webhook, and the rules for sending it. Create it where `inject()` works. */
export class WebhookForm {
  private readonly webhooks = inject(WebhooksService);

  readonly fields = {
    webhook_url: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, CustomValidators.notBlank],
    }),
    description: new FormControl('', { nonNullable: true }),
    channel: new FormControl<WebhookChannel | null>(null, Validators.required),
    team: new FormControl(ALL_GROUPS, { nonNullable: true }),
    events: new FormControl<string[]>([], { nonNullable: true }),
  };
  readonly submission: Submission<WebhookForm['fields']>;
  readonly eventTypes = query(() => this.webhooks.eventTypes);
  readonly ticked = toSignal(this.fields.events.valueChanges, { initialValue: this.fields.events.value });
  /** Whether somebody has tried to save without an event. */
  readonly lackedEvents = signal(false);

  constructor(stored?: () => Webhook | undefined) {
    this.submission = new Submission(new FormGroup(this.fields), () => {
      const webhook = stored?.();
      return (
        webhook && {
          webhook_url: webhook.webhook_url,
          description: webhook.description,
          channel: webhook.channel,
          events: webhook.events.map(({ key }) => key),
        }
      );
    });
  }

  /** The `[action]` of the form's button: runs `send` if nothing is missing, and keeps its failure. */
  action(send: (webhook: NewWebhook) => Promise<void>): () => Promise<void> {
    return pressAction(async () => {
      const { webhook_url, description, channel, team, events: ticked } = this.submission.form.getRawValue();
      const events = (this.eventTypes.data() ?? [])
        .map(({ key }) => key)
        .filter((key) => ticked.includes(key));
      if (!events.length) this.lackedEvents.set(true);
      if (!this.submission.check() || !channel || !events.length) return;
      await send({
        webhook_url: webhook_url.trim(),
        description,
        channel,
        events,
        ...(team !== ALL_GROUPS && { account_team_id: team }),
      });
    }, this.submission.error);
  }
}

/** Whether the person can add a webhook. Group managers can if they have a group. Call it where `inject()` works. */
export function offersWebhooks() {
  const viewer = inject(Viewer);
  const service = inject(TeamService);
  const teams = query(() => (viewer.isMember() ? service.teams : null));
  return computed(() => !viewer.isMember() || !!teams.data()?.length);
}

/** The groups to which a new webhook can be limited. Call it where `inject()` works. */
export function groupChoice() {
  const viewer = inject(Viewer);
  const service = inject(TeamService);
  const teams = query(() => (viewer.isAdmin() ? service.teams : null));
  return {
    teams,
    /** Undefined until the groups are known; empty if there is no choice. */
    items: computed((): SelectItem<number>[] | undefined => {
      const groups = viewer.isMember() ? [] : teams.data();
      const items = groups?.map(({ id, name }) => ({ value: id, viewValue: name, isName: true }));
      return items?.length ? [{ value: ALL_GROUPS, viewValue: 'All Groups' }, ...items] : items;
    }),
  };
}
