import { formatDate } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  LOCALE_ID,
  booleanAttribute,
  inject,
  input,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import {
  ControlValueAccessor,
  FormControl,
  FormGroup,
  NG_VALUE_ACCESSOR,
  ReactiveFormsModule,
} from '@angular/forms';
import { MatFormFieldModule } from '@angular/material/form-field';
import { map } from 'rxjs';
import { QorListItem } from '@qor/select/list-item';
import { QorSelect } from '@qor/select/select.component';

const YEARS_BACK = 20;

const hasValue = ({ valueChanges }: FormControl<number | null>) =>
  toSignal(valueChanges.pipe(map((value) => value !== null)));

/** A month and its year as a form control, whose value is the first day of that month. */
@Component({
  selector: 'zel-month-year-picker, [zel-month-year-picker]',
  imports: [MatFormFieldModule, QorSelect, ReactiveFormsModule],
  templateUrl: './month-year-picker.component.html',
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: start;
      gap: 12px;
    }

    // The year moves to the next line if the longest month or the label would be cut.
    mat-form-field {
      flex: 9999 0 max(5.25rem + 72px, var(--label-length) * 0.61rem + 44px);

      & + & {
        flex: 1 0 calc(3rem + 60px);
      }
    }
  `,
  host: { '[style.--label-length]': 'placeholder().length' },
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: MonthYearhPickerComponent, multi: true }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MonthYearhPickerComponent implements ControlValueAccessor {
  readonly placeholder = input('');
  /** Offers "--", which clears month and year. */
  readonly emptyOption = input(false, { transform: booleanAttribute });

  /** Lets the component around it see whether both month and year are chosen. */
  readonly dateForm = new FormGroup({
    month: new FormControl<number | null>(null),
    year: new FormControl<number | null>(null),
  });

  protected readonly hasMonth = hasValue(this.dateForm.controls.month);
  protected readonly hasYear = hasValue(this.dateForm.controls.year);

  private readonly locale = inject(LOCALE_ID);
  private change: (date: Date | null) => void = () => {};

  protected readonly allMonths = Array.from({ length: 12 }, (_, value): QorListItem<number> => ({
    value,
    label: formatDate(new Date(2000, value), 'LLLL', this.locale),
  }));
  protected readonly allYears = Array.from({ length: YEARS_BACK + 1 }, (_, ago): QorListItem<number> => {
    const value = new Date().getFullYear() - ago;
    return { value, label: String(value) };
  });

  writeValue(date: Date | null | undefined): void {
    this.dateForm.setValue({ month: date?.getMonth() ?? null, year: date?.getFullYear() ?? null });
  }

  registerOnChange(change: (date: Date | null) => void): void {
    this.change = change;
  }

  registerOnTouched(): void {}

  /** A missing month or year is the current one. An empty choice clears both. */
  protected onChange(chosen: unknown): void {
    if (chosen === null) {
      this.writeValue(null);
      this.change(null);
      return;
    }
    const { year, month } = this.dateForm.getRawValue();
    const date = new Date();
    // Sets the day first, because the 31st could run over into the next month.
    date.setDate(1);
    date.setFullYear(year ?? date.getFullYear(), month ?? date.getMonth());
    this.change(date);
  }
}
