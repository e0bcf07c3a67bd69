import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { QorDateRange, QorDateRangePicker } from './date-range-picker.component';

const lastMonth = { start: new Date(2026, 1, 1), end: new Date(2026, 1, 28, 12, 30) };

@Component({
  imports: [QorDateRangePicker, ReactiveFormsModule],
  template: `
    <qor-date-range-picker
      label="Periodo"
      error="Manca il periodo"
      [formControl]="period"
      [presets]="presets"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class HostComponent {
  readonly period = new FormControl<QorDateRange | null>(null, Validators.required);
  readonly presets = [{ title: 'Mese precedente', ...lastMonth }];
}

describe('a period', () => {
  async function open() {
    const fixture = TestBed.createComponent(HostComponent);
    await fixture.whenStable();
    const page: HTMLElement = fixture.nativeElement;
    const fields = [...page.querySelectorAll('input')];
    const type = async (...texts: string[]) => {
      texts.forEach((text, place) => {
        fields[place].value = text;
        fields[place].dispatchEvent(new Event('input'));
      });
      await fixture.whenStable();
    };
    return { fixture, page, fields, type, period: fixture.componentInstance.period };
  }

  it.each([
    ['5/3/26', '12/03/2026', { start: new Date(2026, 2, 5), end: new Date(2026, 2, 12, 23, 59, 59, 999) }],
    ['05/03/2026', '05/03/2026', { start: new Date(2026, 2, 5), end: new Date(2026, 2, 5, 23, 59, 59, 999) }],
    ['12/03/2026', '05/03/2026', null],
    ['05/03/2026', '', null],
    ['05/03/2026', '31/02/2026', null],
  ])('typed from "%s" to "%s"', async (start, end, expected) => {
    const { type, period } = await open();
    await type('01/01/2026', '02/01/2026');
    await type(start, end);
    expect(period.value).toEqual(expected);
  });

  it('takes the exact times of a preset', async () => {
    const { fixture, page, fields, type, period } = await open();
    await type('01/01/2027');
    page.querySelector<HTMLElement>('div > button')?.click();
    await fixture.whenStable();
    expect(period.value).toEqual(lastMonth);
    expect(fields.map(({ value }) => value)).toEqual(['01/02/2026', '28/02/2026']);
  });

  it.each([
    ['12/03/2026', '05/03/2026', 'La fine del periodo precede l’inizio'],
    ['05/03/2026', '31/02/2026', 'Data non valida. Scrivila come 31/12/2026'],
    ['05/03/2026', '', 'Manca il periodo'],
  ])('from "%s" to "%s" is refused: %s', async (start, end, text) => {
    const { fixture, page, fields, type } = await open();
    await type('12/03/2026', '05/03/2026');
    await type(start, end);
    fields[1].dispatchEvent(new FocusEvent('focusout', { bubbles: true }));
    await fixture.whenStable();
    expect(page.querySelector('mat-error')?.textContent).toBe(text);
  });

  it('is reported as missing once the customer has left both days', async () => {
    const { fixture, page, fields } = await open();
    const leaveFor = async (relatedTarget: Element | null) => {
      fields[0].dispatchEvent(new FocusEvent('focusout', { relatedTarget, bubbles: true }));
      await fixture.whenStable();
    };
    await leaveFor(fields[1]);
    expect(page.textContent).not.toContain('Manca');
    await leaveFor(null);
    expect(page.textContent).toContain('Manca il periodo');
    expect(fields[0].getAttribute('aria-invalid')).toBe('true');
  });
});
