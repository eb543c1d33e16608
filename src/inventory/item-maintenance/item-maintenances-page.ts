import { Component, computed, inject, signal } from '@angular/core';
import { DateTime, type DurationLike } from 'luxon';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { overviewPath } from '~/core/navigation/overview-path';
import { PageParams } from '~/core/navigation/page-params';
import { translate } from '~/core/translation/translation-service';
import type { MaintenanceInstance } from '~/models/maintenance-instance';
import { PageComponent } from '~/shell/page/page-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { MaintenanceAnswers } from './maintenance-answers';

interface Answer {
  label: string;
  ago: DurationLike;
}

const ANNUAL_OPTIONS: Answer[] = [
  { label: 'Within a year', ago: { months: 6 } },
  { label: '2-5 Years', ago: { years: 3 } },
  { label: 'More than 6 years', ago: { years: 7 } },
];
const MONTHLY_OPTIONS: Answer[] = [
  { label: 'Within a month', ago: { months: 1 } },
  { label: '2-12 Months', ago: { months: 6 } },
  { label: 'More than a year', ago: { years: 1 } },
];

/** Asks when each maintenance of a new item was last done. Parameters: `maintenances`, `addressId`. */
@Component({
  selector: 'app-item-maintenances-page',
  imports: [CardComponent, ErrorMessageComponent, PageComponent, SmallButtonComponent, TextComponent],
  templateUrl: './item-maintenances-page.html',
  styleUrl: './item-maintenance.scss',
})
export class ItemMaintenancesPage {
  private readonly params = inject(PageParams);
  private readonly answers = new MaintenanceAnswers();
  private readonly navCtrl = inject(CustomNavController);

  private readonly addressId = this.params.get<number>('addressId');
  private readonly all = this.params.get<MaintenanceInstance[]>('maintenances') ?? [];
  private readonly answered = computed(() => this.params.get<number[]>('answered') ?? []);

  protected readonly open = computed(() =>
    this.all.filter(({ maintenance }) => !this.answered().includes(maintenance.id)),
  );
  protected readonly title = computed(() =>
    translate('{name} Added', { name: translate(this.all[0]?.room_object.model.category.name ?? '') }),
  );
  /** The ids of the maintenances whose answer is being sent. */
  protected readonly sending = signal<number[]>([]);
  protected readonly error = signal('');

  constructor() {
    if (!this.all.length || !this.addressId) void this.navCtrl.navigateRoot('');
  }

  protected optionsOf({ maintenance }: MaintenanceInstance): Answer[] {
    return maintenance.frequency_unit === 'year' ? ANNUAL_OPTIONS : MONTHLY_OPTIONS;
  }

  protected async answer(instance: MaintenanceInstance, { ago }: Answer): Promise<void> {
    const { id } = instance.maintenance;
    this.error.set('');
    this.sending.update((ids) => [...ids, id]);
    try {
      await this.answers.send(instance, {
        status: 'completed',
        maintained_at: DateTime.now().minus(ago).toISODate(),
      });
      this.params.set({ answered: [...this.answered(), id] });
      if (!this.open().length) await this.toOverview();
    } catch (error) {
      this.error.set(errorMessage(error));
    } finally {
      this.sending.update((ids) => ids.filter((other) => other !== id));
    }
  }

  protected toOverview(): Promise<boolean> {
    return this.navCtrl.navigateForward(overviewPath(this.addressId));
  }
}
