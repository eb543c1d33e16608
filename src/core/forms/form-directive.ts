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

/** A control, or a field without a control. */
type Entry = Pick<AbstractControl, 'dirty' | 'value'> & { parent?: AbstractControl['parent'] };

/**
 * In `<form [veskForm]="submission">`, every field, also within other components, shows its error once the form was
 * submitted, and the first wrong field gets the focus. If the back end refuses, the message below the button scrolls
 * into sight. The browser neither sends the form nor shows bubbles of its own. If there is nothing to check, write
 * `<form veskForm>`. People who leave unsaved input are asked first, except in a `<form veskForm>` without a submit
 * button, which saves by itself.
 */
@Directive({
  selector: 'form[veskForm]',
  host: { novalidate: '', '(submit)': '$event.preventDefault()' },
})
export class FormDirective {
  /** A `Submission`. */
  readonly veskForm = input<{ submitted(): boolean; error?(): string; isGone?: boolean } | ''>('');

  /** Whether input without a field of its own was changed, such as tiles to tick. */
  readonly alsoChanged = input(false);

  /** If set, group managers can only read this form. Put its button into `app-for-admins`. */
  readonly admins = input(false, { transform: booleanAttribute });
  readonly isReadOnly = computed(() => this.admins() && this.viewer.isMember());

  private readonly viewer = inject(Viewer);
  private readonly location = inject(PageLocation);
  /** The fields that the person has changed, each with its value from before and its submission. */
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
      // Brings the message into sight, too: the focus does so only for the field.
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

  /** Called by a field that the person has changed, with its former value. */
  noteChange(entry: Entry, before: unknown): void {
    this.changed.set(entry, { before, submission: this.veskForm() });
    // Lets the person be asked before a step back, too.
    this.location.makeRoom();
  }

  /** Whether there is unsaved input. A saved control is pristine again. */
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

/** Whether a control was taken out of its group or list, perhaps with its row. Even then, it keeps its `parent`. */
function isRemoved(entry: Entry): boolean {
  const { parent } = entry;
  return !!parent && (!Object.values<Entry>(parent.controls).includes(entry) || isRemoved(parent));
}

/** Whether two values hold the same input. An emptied list counts as none, and the order of ticks does not matter. */
export function sameEntries(a: unknown, b: unknown): boolean {
  return textOf(a) === textOf(b);
}

function textOf(value: unknown): string {
  const entered = Array.isArray(value) && !value.length ? '' : (value ?? '');
  return JSON.stringify(entered, (_, part: unknown) => (Array.isArray(part) ? [...part].sort() : part));
}
