import { ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { FormGroup } from '@angular/forms';
import { fromEvent, merge, throttle, timer } from 'rxjs';
import { putBack } from '~/core/forms/put-back';
import { PageParams } from '~/core/navigation/page-params';

/** Safari refuses to change the history as often as a person can type. */
const PAUSE = 400;

/**
 * What is typed stays in the page's parameter `entered`, and so outlives a reload. `read` gives it for a form whose
 * `value` is not all of it. Call it where `inject()` works.
 */
export function keepEntered(form: FormGroup, read: () => object = () => form.value as object): void {
  const params = inject(PageParams);
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  putBack(form, params.get('entered'));
  form.valueChanges
    .pipe(
      // Whoever leaves the field may be about to leave the page.
      throttle(() => merge(timer(PAUSE), fromEvent(element, 'focusout')), { leading: true, trailing: true }),
      takeUntilDestroyed(),
    )
    .subscribe(() => params.setEntered({ entered: read() }));
}
