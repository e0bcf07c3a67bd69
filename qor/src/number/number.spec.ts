/*
 * Checks the parser on its own with tables of typed texts, then the directive in a real form
 * control, where an unreadable text has to become an error.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { parseNumber } from './number-text';
import { QorNumberDirective } from './number.directive';

// A point is ambiguous only if it could also separate thousands. "4312.125" has four digits before
// it and "0.125" starts with zero, so both can only be decimals.
it.each([
  ['', null],
  ['  ', null],
  ['0012', 12],
  [' 4331 ', 4331],
  ['-3', -3],
  ['1234,5', 1234.5],
  ['1.234,5', 1234.5],
  ['1.234.567', 1234567],
  ['12.5', 12.5],
  ['0.125', 0.125],
  ['4312.125', 4312.125],
  // Thousands or decimals?
  ['55.125', undefined],
  ['1,234.5', undefined],
  ['12,', undefined],
  ['50-01', undefined],
  ['55 125', undefined],
  ['1e5', undefined],
  ['12345678901234567890', undefined],
])('"%s" typed in a field is %s', (typed, value) => {
  expect(parseNumber(typed)).toBe(value);
});

// Here "55.125" counts as thousands. "4.33" remains a decimal, because a group needs three digits.
it.each([
  ['55.125', 55125],
  ['1.234.567', 1234567],
  ['4.33', 4.33],
  ['0.125', 0.125],
  ['4331.125', 4331.125],
  ['1,234.5', undefined],
])('"%s" typed where only whole numbers count is %s', (typed, value) => {
  expect(parseNumber(typed, true)).toBe(value);
});

@Component({
  imports: [QorNumberDirective, ReactiveFormsModule],
  template: '<input qorNumber="decimal" [formControl]="control" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Host {
  readonly control = new FormControl<number | null>(12.5, Validators.required);
}

it('gives the control a number, and an error for a text that is none', () => {
  const fixture = TestBed.createComponent(Host);
  fixture.detectChanges();
  const { control } = fixture.componentInstance;
  const input: HTMLInputElement = fixture.nativeElement.querySelector('input');
  // Setting the value by script fires no event, so the directive only notices it through the
  // dispatched one.
  const type = (text: string) => {
    input.value = text;
    input.dispatchEvent(new Event('input'));
    return [control.value, control.errors];
  };
  expect([input.value, input.inputMode ?? input.getAttribute('inputmode')]).toEqual(['12,5', 'decimal']);
  expect(type('1.234,5')).toEqual([1234.5, null]);
  // The control keeps the text itself, and the validator reports any string as unreadable.
  expect(type('50-01')).toEqual(['50-01', { number: { unreadable: true } }]);
  // Null passes the number's validator, so only `required` complains.
  expect(type('')).toEqual([null, { required: true }]);
});
