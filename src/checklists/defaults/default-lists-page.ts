import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { Viewer } from '~/core/session/viewer';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { ListItemComponent } from '~/ui-kit/layout/list-item/list-item-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { readDefaultKey } from '../default-keys';
import { ToDosProvider } from '../shared/to-dos-provider';
import type { EditDefaultListParams } from './edit-default-list-params';
import { TemplateNoteComponent } from './template-note-component';

/** The default lists that apply at every property. */
@Component({
  selector: 'app-default-lists-page',
  imports: [
    AlertComponent,
    CardComponent,
    ListItemComponent,
    LoadErrorComponent,
    PageComponent,
    RowComponent,
    TemplateNoteComponent,
    TextComponent,
  ],
  template: `
    <app-page title="Account Service Defaults" canGoBack customBack="list-settings">
      @if (lists.data(); as all) {
        <div class="fields">
          <vesk-text
            class="text-center"
            secondaryBody="VESK will use any account service default before your address default."
          />
          <vesk-row alignLastItemRight>
            <vesk-text header="Account Service Defaults" />
            <vesk-text class="link" actionBody="Add" (action)="open()" />
          </vesk-row>
          @for (entry of entries(); track entry.key) {
            <vesk-card class="card-button-only">
              <vesk-list-item
                [header]="entry.title"
                [body]="entry.service"
                [translate]="false"
                [action]="entry.open"
              />
            </vesk-card>
          } @empty {
            <vesk-alert class="text-center">
              @if (all.length) {
                <vesk-text helper="None added" />
              } @else {
                <app-template-note [hasLists]="false" />
              }
            </vesk-alert>
          }
        </div>
      } @else {
        <vesk-load-error [query]="lists" />
      }
    </app-page>
  `,
})
export class DefaultListsPage {
  private readonly toDos = inject(ToDosProvider);
  private readonly panel = inject(RightSidePanelService);
  private readonly viewer = inject(Viewer);

  protected readonly lists = query(() => this.toDos.allLists);
  protected readonly entries = computed(() =>
    (this.lists.data() ?? []).flatMap(({ id, title, default_list_settings }) =>
      (default_list_settings ?? [])
        .filter(({ key }) => !readDefaultKey(key).addressId)
        .map(({ key, service_name }) => ({
          key,
          title,
          service: serviceTitle(service_name ?? ''),
          open: () => this.open({ taskListId: id, key }),
        })),
    ),
  );

  protected open(edited?: EditDefaultListParams['edited']): Promise<void> {
    const values: EditDefaultListParams = { type: 'account', addressId: this.viewer.propertyId(), edited };
    return this.panel.navigateTo('edit-default-list', { ...values });
  }
}
