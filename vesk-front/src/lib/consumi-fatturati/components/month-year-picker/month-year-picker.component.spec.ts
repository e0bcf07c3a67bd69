import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { TestbedHarnessEnvironment } from '@angular/cdk/testing/testbed';
import { MatSelectHarness } from '@angular/material/select/testing';
import { MonthYearhPickerComponent } from './month-year-picker.component';

@Component({
  imports: [MonthYearhPickerComponent, ReactiveFormsModule],
  template: '<zel-month-year-picker placeholder="Da" [formControl]="from" />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {
  readonly from = new FormControl<Date | null>(null);
}

describe('the month and year picker', () => {
  beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 2, 31, 10), toFake: ['Date'] }));
  afterEach(() => vi.useRealTimers());

  const open = async () => {
    const fixture = TestBed.createComponent(HostComponent);
    const [month, year] = await TestbedHarnessEnvironment.loader(fixture).getAllHarnesses(MatSelectHarness);
    return { from: fixture.componentInstance.from, month, year };
  };

  it('gives the first day of the month, completed by today while half chosen', async () => {
    const { from, month, year } = await open();
    const chosen = () => from.value?.toDateString();
    await month.clickOptions({ text: 'February' });
    expect(chosen()).toBe(new Date(2026, 1, 1).toDateString());
    await year.clickOptions({ text: '2006' });
    expect(chosen()).toBe(new Date(2006, 1, 1).toDateString());
    await month.clickOptions({ text: 'January' });
    expect(chosen()).toBe(new Date(2006, 0, 1).toDateString());
  });

  it('shows what the form holds and leaves it as it is', async () => {
    const { from, month, year } = await open();
    const date = new Date(2024, 4, 17, 8);
    from.setValue(date);
    expect([await month.getValueText(), await year.getValueText()]).toEqual(['May', '2024']);
    expect(from.value).toBe(date);
    from.reset();
    expect([await month.isEmpty(), await year.isEmpty(), from.value]).toEqual([true, true, null]);
  });
});
