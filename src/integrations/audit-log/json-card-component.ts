import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  computed,
  effect,
  type ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { saveFile } from '~/core/util/save-file';
import { UtilService } from '~/core/util/util-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { JsonLinesComponent } from './json-lines-component';

/** A JSON value to read, search, copy and download, also on the full screen. */
@Component({
  selector: 'app-json-card',
  imports: [
    CardComponent,
    ImageComponent,
    JsonLinesComponent,
    NgTemplateOutlet,
    SearchInputComponent,
    SmallButtonComponent,
    TranslatePipe,
  ],
  templateUrl: './json-card-component.html',
  styleUrl: './json-card-component.scss',
})
export class JsonCardComponent {
  private readonly util = inject(UtilService);
  private readonly fullScreen = viewChild<ElementRef<HTMLDialogElement>>('fullScreen');

  readonly heading = input.required<string>();
  readonly value = input.required<unknown>();
  /** The name of the downloaded file, without the date. */
  readonly fileName = input.required<string>();

  protected readonly isCollapsed = signal(false);
  protected readonly isFullScreen = signal(false);
  protected readonly isSearching = signal(false);
  protected readonly search = signal('');

  private readonly json = computed(() => JSON.stringify(this.value() ?? null, null, 2));
  protected readonly lines = computed(() => (this.value() ? this.json().split('\n') : ['null']));
  protected readonly lineCount = computed(() => (this.value() === undefined ? 0 : this.lines().length));

  protected readonly downloadJson = pressAction(async () => {
    const name = `${this.fileName()}-${new Date().toISOString().slice(0, 10)}.json`;
    await saveFile(name, new Blob([this.json()], { type: 'application/json' }));
    this.util.showSuccess('Download started');
  }, 5000);

  constructor() {
    effect(() => this.fullScreen()?.nativeElement.showModal());
  }

  protected toggleSearch(): void {
    if (this.isSearching()) this.search.set('');
    this.isSearching.update((isOn) => !isOn);
  }

  protected copyToClipboard(): void {
    if ('clipboard' in navigator) void this.util.copyToClipBoard(this.json());
  }
}
