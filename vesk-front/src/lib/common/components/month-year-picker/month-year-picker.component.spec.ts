/*
 * Drives the picker through a host form, as a page would use it: the tests click options and read
 * the form's value, or set the value and read both selects. The clock stands on 31 March 2026,
 * which matters because the picker fills in a missing month or year from today.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MonthYearhPickerComponent } from './month-year-picker.component';

@Component({
  imports: [MonthYearhPickerComponent, ReactiveFormsModule],
  template: '<zel-month-year-picker placeholder="Da" emptyOption [formControl]="from" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {
  readonly from = new FormControl<Date | null>(null);
}

describe('the month and year picker', () => {
  // Fakes the date alone, so that timers still run and `whenStable` can settle. On a 31st,
  // choosing February without resetting the day first would end up in March.
  beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 2, 31, 10), toFake: ['Date'] }));
  afterEach(() => vi.useRealTimers());

  const open = async () => {
    const fixture = TestBed.createComponent(HostComponent);
    await fixture.whenStable();
    const { from } = fixture.componentInstance;
    // In the order of the template: 0 is the month, 1 the year.
    const selects = [...fixture.nativeElement.querySelectorAll('[role=combobox]')] as HTMLElement[];
    const pick = async (select: number, label: string) => {
      selects[select].click();
      await fixture.whenStable();
      // The options open in an overlay outside the fixture's element, so they are looked up in the
      // whole document.
      const options = [...document.querySelectorAll<HTMLElement>('mat-option')];
      options.find(({ textContent }) => textContent?.trim() === label)?.click();
      await fixture.whenStable();
      return from.value?.toDateString();
    };
    const shown = () => selects.map((select) => select.querySelector('span')?.textContent);
    const set = async (date: Date | null) => {
      from.setValue(date);
      await fixture.whenStable();
      return shown();
    };
    return { from, pick, set, shown };
  };

  it('gives the first day of the month, and takes a missing month or year from today', async () => {
    const { pick } = await open();
    // No year is chosen yet, so it is 2026. The next step keeps February and replaces that year.
    expect(await pick(0, 'February')).toBe(new Date(2026, 1, 1).toDateString());
    expect(await pick(1, '2006')).toBe(new Date(2006, 1, 1).toDateString());
    expect(await pick(0, 'January')).toBe(new Date(2006, 0, 1).toDateString());
  });

  // Emptying either select clears both, even the one that was not chosen: the first round picks a
  // month alone, the second a year alone.
  it.each([0, 1])('gives no month once its select %i is emptied', async (half) => {
    const { from, pick, shown } = await open();
    await pick(0, 'February');
    await pick(half, '--');
    expect([from.value, ...shown()]).toEqual([null, '', '']);
    await pick(1, '2006');
    await pick(half, '--');
    expect([from.value, ...shown()]).toEqual([null, '', '']);
  });

  it('shows what the form holds and leaves it as it is', async () => {
    const { from, set } = await open();
    const date = new Date(2024, 4, 17, 8);
    expect(await set(date)).toEqual(['May', '2024']);
    // The same object, still on the 17th at 8 o'clock: writing a value fills the selects but does
    // not report the first of the month back to the form.
    expect(from.value).toBe(date);
    expect(await set(null)).toEqual(['', '']);
    expect(from.value).toBeNull();
  });
});
