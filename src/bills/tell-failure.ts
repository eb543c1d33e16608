import { computed, effect, inject, untracked } from '@angular/core';
import type { Query } from '~/core/data/query';
import { errorMessage } from '~/core/http/api-error';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';

/** A toast for a first read that fails, perhaps in a sentence with the place `{message}`. Call it where `inject()` works. */
export function tellFailure(read: Query<unknown>, sentence?: string): void {
  const util = inject(UtilService);
  const failure = computed(() => (read.data() === undefined ? read.error() : null));
  const tell = (message: string) => util.showError(sentence ? translate(sentence, { message }) : message);
  effect(() => {
    const error = failure();
    if (error) untracked(() => tell(translate(errorMessage(error))));
  });
}
