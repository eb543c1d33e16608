import { TestBed } from '@angular/core/testing';
import type { FilterGroup } from '../workflow-catalogue';
import { FilterNestedFormComponent } from './filter-nested-form-component';

it('goes on from rules that were changed from outside, for another trigger', async () => {
  const guestOf = (step: number): FilterGroup[] => [
    [{ left_value: `{{${step}.guest}}`, operator: 'is_set' }],
  ];
  const fixture = TestBed.createComponent(FilterNestedFormComponent);
  const show = async (step: number) => {
    fixture.componentRef.setInput('outputs', [{ viewValue: 'Guest', value: `{{${step}.guest}}` }]);
    fixture.componentRef.setInput('filterGroups', guestOf(step));
    await fixture.whenStable();
  };
  fixture.componentRef.setInput('inputOptions', [
    { operator_key: 'is_set', operator_label: 'Is Set', operator_inputs: [] },
  ]);
  await show(1);
  await show(4);

  const told: FilterGroup[][] = [];
  fixture.componentInstance.formValues.subscribe((groups) => told.push(groups));
  const buttons = (fixture.nativeElement as HTMLElement).querySelectorAll('button');
  [...buttons].find(({ textContent }) => textContent.trim() === 'And')!.click();
  expect(told[0]?.[0]?.[0]).toEqual(guestOf(4)[0]?.[0]);
});
