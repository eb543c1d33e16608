import {
  afterRenderEffect,
  booleanAttribute,
  computed,
  Directive,
  effect,
  ElementRef,
  inject,
  input,
} from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { noteForm } from '../navigation/leaving';
import { PageLocation } from '../navigation/page-location';
import { Viewer } from '../session/viewer';

/** A control, or a field without one. */
type Entry = Pick<AbstractControl, 'dirty' | 'value'> & { parent?: AbstractControl['parent'] };

/**
 * `<form [veskForm]="submission">`: every field inside, also in a component of its own, shows its error once the form
 * was submitted, and the first wrong one gets the focus. A refusal, which stands below the button, comes into sight.
 * The browser neither sends the form nor shows bubbles of its own. A form that has nothing to check is just
 * `<form veskForm>`. People who leave what they have entered are asked first, unless the form has no button to send it: then
 * it saves by itself.
 */
@Directive({
  selector: 'form[veskForm]',
  host: { novalidate: '', '(submit)': '$event.preventDefault()' },
})
export class FormDirective {
  /** A `Submission`. */
  readonly veskForm = input<{ submitted(): boolean; error?(): string; isGone?: boolean } | ''>('');

  /** Whether something else was changed that the form sends, such as tiles to tick. */
  readonly alsoChanged = input(false);

  /** What it saves is for the owner and admins: group managers read its fields. `app-for-admins` holds its button. */
  readonly admins = input(false, { transform: booleanAttribute });
  readonly isReadOnly = computed(() => this.admins() && this.viewer.isMember());

  private readonly viewer = inject(Viewer);
  private readonly location = inject(PageLocation);
  /** What the person has changed, with the values from before and the submission that it belongs to. */
  private readonly changed = new Map<Entry, { before: unknown; submission: unknown }>();

  constructor() {
    const form = inject<ElementRef<HTMLFormElement>>(ElementRef).nativeElement;
    const isSent = () => !!this.veskForm() || !!form.querySelector('[type="submit"]');
    noteForm(form, () => this.alsoChanged() || (isSent() && this.isEntered()));
    afterRenderEffect(() => this.alsoChanged() && this.location.makeRoom());
    effect((onCleanup) => {
      const submission = this.veskForm();
      if (!submission) return;
      submission.isGone = false;
      onCleanup(() => (submission.isGone = true));
    });
    afterRenderEffect(() => {
      if (!this.submitted()) return;
      const wrong = form.querySelector<HTMLElement>('[aria-invalid="true"]');
      (wrong?.querySelector('input') ?? wrong)?.focus();
      // The focus shows the field, not what is said below it.
      const message = wrong?.getAttribute('aria-describedby');
      if (message) document.getElementById(message)?.scrollIntoView({ block: 'nearest' });
    });
    afterRenderEffect(() => {
      const submission = this.veskForm();
      if (!submission || !submission.error?.()) return;
      const messages = [...form.querySelectorAll('[role="alert"]')].filter(({ textContent }) =>
        textContent.trim(),
      );
      messages.at(-1)?.scrollIntoView({ block: 'nearest' });
    });
  }

  submitted(): boolean {
    const submission = this.veskForm();
    return !!submission && submission.submitted();
  }

  /** A field tells what it held before the person changed it. */
  noteChange(entry: Entry, before: unknown): void {
    this.changed.set(entry, { before, submission: this.veskForm() });
    // For the question before a step back.
    this.location.makeRoom();
  }

  /** A control that was saved is pristine again. */
  private isEntered(): boolean {
    return [...this.changed].some(
      ([entry, { before, submission }]) =>
        entry.dirty &&
        submission === this.veskForm() &&
        !isRemoved(entry) &&
        !sameEntries(entry.value, before),
    );
  }
}

/** Whether it was taken out of its group or list, also with a row around it. Such a control keeps its parent. */
function isRemoved(entry: Entry): boolean {
  const { parent } = entry;
  return !!parent && (!Object.values<Entry>(parent.controls).includes(entry) || isRemoved(parent));
}

/** Whether nothing is lost between them. An emptied list is as good as none, and the order of ticks says nothing. */
export function sameEntries(a: unknown, b: unknown): boolean {
  return textOf(a) === textOf(b);
}

function textOf(value: unknown): string {
  const entered = Array.isArray(value) && !value.length ? '' : (value ?? '');
  return JSON.stringify(entered, (_, part: unknown) => (Array.isArray(part) ? [...part].sort() : part));
}
