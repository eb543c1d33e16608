import { Component, inject, signal } from '@angular/core';
import { BookJobService } from '~/booking/shared/book-job-service';
import type { RequiredTeamService } from '~/booking/shared/service-option';
import { query } from '~/core/data/query';
import { errorMessage } from '~/core/http/api-error';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { StepFrameComponent } from '../shared/steps/step-frame-component';
import { stepHost } from '../shared/steps/step-host';
import { ServiceNameRowComponent } from './service-name-row-component';

/** Lets the account rename its services. Each row is saved by itself. */
@Component({
  selector: 'app-service-rename-onboarding',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    LoadErrorComponent,
    ServiceNameRowComponent,
    StepFrameComponent,
    TextComponent,
  ],
  template: `
    <app-step-frame title="Service Names">
      @if (services.data(); as services) {
        <vesk-text
          class="text-center"
          body="Customize how service names appear to you. This helps you identify services more easily in your schedule, checklists, and reports."
        />
        @if (failure(); as failure) {
          <vesk-alert class="red-background"><vesk-text [body]="failure.message" /></vesk-alert>
        }
        @if (services.length) {
          <vesk-card>
            <div class="columns">
              <vesk-text header="Original Name" />
              <vesk-text header="Your Name (Optional)" />
            </div>
          </vesk-card>
        } @else {
          <vesk-alert><vesk-text body="No services found." /></vesk-alert>
        }
        @for (service of services; track service.id) {
          <vesk-card><app-service-name-row [service]="service" [save]="updateServiceName" /></vesk-card>
        }
        @if (services.length) {
          <vesk-button class="primary" text="Continue" [action]="save" />
        }
      } @else {
        <vesk-load-error [query]="services" />
      }
    </app-step-frame>
  `,
  styles: `
    @use 'breakpoints';

    // The same columns as in the rows.
    .columns {
      display: grid;
      gap: 4px 10px;

      @include breakpoints.desktop {
        grid-template-columns: minmax(0, 1fr) minmax(0, 2fr);
      }
    }
    vesk-button {
      justify-self: center;
    }
  `,
})
export class ServiceRenameOnboardingComponent {
  private readonly host = stepHost();
  private readonly bookJob = inject(BookJobService);
  private readonly util = inject(UtilService);

  protected readonly services = query(() => this.bookJob.allRequiredTeamServices);
  /** The last service whose name could not be saved, and why. */
  protected readonly failure = signal<{ id: number; message: string } | null>(null);

  protected readonly updateServiceName = async (service: RequiredTeamService, typed: string) => {
    const name = typed.trim();
    const { id } = service;
    try {
      // An empty name stands for the original one.
      await this.bookJob.updateRequiredTeamServiceName(id, name === service.original_name ? '' : name);
      if (this.failure()?.id === id) this.failure.set(null);
    } catch (error) {
      const message = errorMessage(error);
      this.failure.set({ id, message });
      this.util.showError(message);
      throw error;
    }
  };

  protected readonly save = pressAction(() =>
    this.host.finish('customizeServiceNames', 'Service names setup complete'),
  );
}
