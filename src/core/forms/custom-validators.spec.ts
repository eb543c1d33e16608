import { FormControl, FormGroup, Validators } from '@angular/forms';
import { CustomValidators } from './custom-validators';

const { validateEmail, validateUrl, buildZipcodeValidation, timeRangesValidation } = CustomValidators;

it.each([
  ['', true],
  ['ann@example.com', true],
  ['Ann.Lee+home@mail.example.co.uk', true],
  ['"ann\\ lee"@example.com', true],
  ['ann@[192.168.0.255]', true],
  ['ann@example', false],
  ['ann..lee@example.com', false],
  ['"ann lee"@example.com', false],
  ['ann@[192.168.0.256]', false],
  ['ann@example.com.', false],
  ['ann@-example.com', false],
  ['ann lee@example.com', false],
])('takes %s as an e-mail address: %s', (value, valid) => {
  expect(validateEmail(new FormControl(value))).toEqual(valid ? null : { validateEmail: { valid: false } });
});

it.each([
  ['', true],
  ['https://example.com/calendar.ics', true],
  ['webcal://example.com/calendar.ics', false],
  ['example.com', false],
])('takes %s as a web address: %s', (value, valid) => {
  expect(validateUrl(new FormControl(value))).toEqual(valid ? null : { valid: false });
});

it.each([
  ['01234', []],
  ['1234', ['minlength']],
  ['123456', ['maxlength']],
  ['12a45', ['pattern']],
  ['', ['required']],
])('finds in the zip code %s: %s', (value, errors) => {
  expect(Object.keys(buildZipcodeValidation()(new FormControl(value)) ?? {})).toEqual(errors);
});

describe('time ranges', () => {
  function build(...times: [string, string][]) {
    const ranges: FormGroup[] = [];
    for (const [start, end] of times) {
      ranges.push(
        new FormGroup(
          {
            start_time: new FormControl(start, Validators.required),
            end_time: new FormControl(end, Validators.required),
          },
          timeRangesValidation(ranges),
        ),
      );
    }
    ranges.forEach((range) => range.updateValueAndValidity());
    return ranges;
  }
  const errors = (range?: FormGroup) =>
    ['start_time', 'end_time'].map((field) => Object.keys(range?.get(field)?.errors ?? {}).join());

  it.each<[string, string, string, string]>([
    ['09:00', '09:30', '', ''],
    ['10:00', '10:00', 'invalidTimeRange', 'invalidTimeRange'],
    ['10:00', '10:20', '', 'intervalError'],
    ['', '10:00', 'required', ''],
    ['10:00', '', '', 'required'],
  ])('finds from %s to %s: "%s" and "%s"', (start, end, startErrors, endErrors) => {
    const [range] = build([start, end]);
    expect(errors(range)).toEqual([startErrors, endErrors]);
    expect(range?.valid).toBe(!startErrors && !endErrors);
  });

  it('finds an overlap on both ranges, and clears both when one of them is changed', () => {
    const [first, second] = build(['08:00', '09:00'], ['08:30', '10:00']);
    expect([errors(first), errors(second)]).toEqual([
      ['', 'invalidEndTime'],
      ['invalidStartTime', ''],
    ]);
    second?.get('start_time')?.setValue('09:15');
    expect([first?.valid, second?.valid]).toEqual([true, true]);
  });
});
