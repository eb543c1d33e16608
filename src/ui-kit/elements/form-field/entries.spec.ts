import { Component, signal, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormArray, FormControl, FormGroup } from '@angular/forms';
import { By } from '@angular/platform-browser';
import { FormDirective } from '~/core/forms/form-directive';
import { putBack } from '~/core/forms/put-back';
import { Submission } from '~/core/forms/submission';
import { holdsEntries } from '~/core/navigation/leaving';
import { ToggleComponent } from '../../layout/toggle/toggle-component';
import { CheckboxComponent } from '../checkbox/checkbox-component';
import { FilterComponent } from '../filter/filter-component';
import { InputComponent } from '../input/input-component';

@Component({
  imports: [CheckboxComponent, FilterComponent, FormDirective, InputComponent, ToggleComponent],
  template: `
    <form [veskForm]="submission" [alsoChanged]="isTicked()">
      <vesk-filter [items]="[]" [form]="place" />
      <vesk-input [form]="name" />
      <vesk-checkbox label="Important" />
      <vesk-toggle label="Autopay" toggled />
      <vesk-toggle label="Saves by itself" [action]="saveSwitch" />
    </form>
  `,
})
class Page {
  readonly place = new FormControl<unknown>(null);
  readonly name = new FormControl('');
  readonly isTicked = signal(false);
  readonly saveSwitch = () => undefined;
  submission = new Submission(new FormGroup({ names: new FormArray([this.name]) }));
}

interface Case {
  what: string;
  enter?: [Type<unknown>, ...string[]];
  before?: object;
  saves?: boolean;
  ticks?: boolean;
  presses?: number;
  box?: string;
  fades?: boolean;
  isAsked: boolean;
}

it.each<Case>([
  { what: 'nothing', isAsked: false },
  { what: 'a text', enter: [InputComponent, 'Ana'], isAsked: true },
  { what: 'a text in a panel that fades out', enter: [InputComponent, 'Ana'], fades: true, isAsked: false },
  { what: 'a text that was saved', enter: [InputComponent, 'Ana'], saves: true, isAsked: false },
  { what: 'a text that was emptied again', enter: [InputComponent, 'Ana', ''], isAsked: false },
  { what: 'a ticked tile', ticks: true, isAsked: true },
  { what: 'a ticked box', presses: 1, isAsked: true },
  { what: 'a box that was ticked and cleared', presses: 2, isAsked: false },
  { what: 'a switch', box: 'Autopay', presses: 1, isAsked: true },
  { what: 'a switch that was switched back', box: 'Autopay', presses: 2, isAsked: false },
  { what: 'a switch that saves by itself', box: 'Saves by itself', presses: 1, isAsked: false },
  { what: 'a filter', enter: [FilterComponent, 'Home'], isAsked: false },
  { what: 'a text before a reload', before: { names: ['Ana'] }, isAsked: true },
  { what: 'nothing before a reload', before: { names: [''] }, isAsked: false },
])(
  'leaving a form with $what asks: $isAsked',
  async ({ enter, before, saves, ticks, presses, box: name, fades, isAsked }) => {
    const fixture = TestBed.createComponent(Page);
    const { submission, isTicked } = fixture.componentInstance;
    isTicked.set(!!ticks);
    putBack(submission.form, before);
    await fixture.whenStable();
    const [field, ...values] = enter ?? [Page];
    for (const value of values)
      fixture.debugElement.query(By.directive(field)).componentInstance.value = value;
    const element = fixture.nativeElement as Element;
    element.classList.toggle('closing', !!fades);
    const box = element.querySelector<HTMLElement>(name ? `[aria-label="${name}"]` : '[type=checkbox]');
    for (let press = 0; press < (presses ?? 0); press++) box?.click();
    if (saves) submission.markAsSaved(submission.changes());
    expect(holdsEntries(element)).toBe(isAsked);
  },
);

it('does not ask about a field that was removed, nor about the fields of a former submission', async () => {
  const fixture = TestBed.createComponent(Page);
  const page = fixture.componentInstance;
  await fixture.whenStable();
  const element = fixture.nativeElement as Element;
  const names = page.submission.form.controls.names;
  fixture.debugElement.query(By.directive(InputComponent)).componentInstance.value = 'Ana';
  names.removeAt(0);
  expect(holdsEntries(element)).toBe(false);
  names.push(page.name);
  expect(holdsEntries(element)).toBe(true);
  page.submission = new Submission(
    new FormGroup({ names: new FormArray([new FormControl<string | null>('')]) }),
  );
  fixture.changeDetectorRef.markForCheck();
  await fixture.whenStable();
  expect(holdsEntries(element)).toBe(false);
});

it('leaves it to the button to report a failed save if the form has gone meanwhile', async () => {
  const fixture = TestBed.createComponent(Page);
  await fixture.whenStable();
  const { submission } = fixture.componentInstance;
  const save = submission.action(async () => {
    fixture.destroy();
    throw new Error('Refused');
  });
  await expect(save()).rejects.toThrow('Refused');
});
