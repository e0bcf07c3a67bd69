import { TextFieldModule } from '@angular/cdk/text-field';
import { ChangeDetectionStrategy, Component, computed, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatIconButton } from '@angular/material/button';
import { MatDatepickerInputEvent, MatDatepickerModule } from '@angular/material/datepicker';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatIcon } from '@angular/material/icon';
import { MatInput } from '@angular/material/input';
import { subYears } from 'date-fns/subYears';
import { QorCalendarDirective } from '../../dates/calendar.directive';
import { ITALIAN_DATES } from '../../dates/italian-dates';
import { QorCodeDirective } from '../../text/code.directive';
import { QorNumberDirective } from '../../number/number.directive';
import { SelectTriggerMode } from '../../select/list-item';
import { QorSelect } from '../../select/select.component';
import { ValueSource, follow } from '../form-control';
import { QorFieldBase } from './field-base';
import { standsAboveField } from './label-place';
import { FormFieldWasValidatedAsyncDirective } from './was-validated-async.directive';

export interface InputConfig {
  /**
   * "number" gives a number. "code" gives the text without blanks, for codes that are printed in groups. "lines" is a
   * text area that grows with its text.
   */
  type?: 'text' | 'lines' | 'email' | 'password' | 'number' | 'code';
  /** Takes only whole numbers, and reads "55.125" as 55125. */
  isWhole?: boolean;
  /** A longer typed text is an error. It isn't cut, because that would change a pasted text unnoticed. */
  maxLength?: number;
  autocomplete?: string;
  /** Has no button that shows the password: for a repeated one, which the customer must not copy from the screen. */
  staysHidden?: boolean;
}

export interface QorDateRange {
  minDate?: Date | null;
  maxDate?: Date | null;
}

export interface DateConfig {
  minDate?: ValueSource<Date | null | undefined>;
  maxDate?: ValueSource<Date | null | undefined>;
  /** Both limits together, in place of `minDate` and `maxDate`. */
  range?: ValueSource<QorDateRange | null>;
  /** Which days the calendar offers. */
  filterFn?: (date: Date) => boolean;
  /** Format of a read-only day, "dd/MM/yyyy" by default. */
  format?: string;
}

export interface SelectConfig {
  multiple?: boolean;
  /** Unless false, an optional select offers "--", to choose nothing. */
  canBeEmptied?: boolean;
  /** Unless false, a field above the choices searches them. */
  searchable?: boolean;
  searchPlaceholder?: string;
  useDescription?: boolean;
  useMeta?: boolean;
  triggerMode?: SelectTriggerMode;
  emptyText?: string;
}

export type FieldConfig = InputConfig | ({ type: 'date' } & DateConfig) | ({ type: 'select' } & SelectConfig);

/** A longer label always floats, because it doesn't fit inside the field. */
const LONGEST_LABEL_INSIDE = 28;

/** Draws a control as a text field, a date field or a select. */
@Component({
  selector: 'qor-field, qor-fr-input, qor-fr-select, qor-fr-data',
  imports: [
    FormFieldWasValidatedAsyncDirective,
    MatDatepickerModule,
    MatFormFieldModule,
    MatIcon,
    MatIconButton,
    MatInput,
    QorCalendarDirective,
    QorCodeDirective,
    QorNumberDirective,
    QorSelect,
    ReactiveFormsModule,
    TextFieldModule,
  ],
  providers: [ITALIAN_DATES],
  templateUrl: './field.component.html',
  styleUrl: './field.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorField extends QorFieldBase<FieldConfig> {
  protected readonly placeholder = this._control.options.placeholder ?? this.label;
  protected readonly labelStandsAbove = standsAboveField(this.label);
  protected readonly labelFloats =
    this.label.length > LONGEST_LABEL_INSIDE || this._control.options.floatLabel === 'always';
  protected readonly isShown = signal(false);
  /** The select offers "--", unless its list has an empty choice already. */
  protected readonly canBeEmptied = computed(
    () =>
      this._config.type === 'select' &&
      !this._config.multiple &&
      this._config.canBeEmptied !== false &&
      !this._control.isRequired() &&
      !this._control.items().some(({ value }) => value === null || value === ''),
  );

  private readonly dates: DateConfig = this._config.type === 'date' ? this._config : {};
  private readonly range = toSignal(follow(this.dates.range, this._control), { initialValue: null });
  protected readonly minDate = this.dayLimit('minDate');
  protected readonly maxDate = this.dayLimit('maxDate');
  protected readonly isOffered = (day: Date | null) => !day || (this.dates.filterFn?.(day) ?? true);

  /** Removes blanks around the text, which keyboards and the clipboard add. Passwords keep them. */
  protected trim({ target }: Event): void {
    const input = target as HTMLInputElement | HTMLTextAreaElement;
    const text = input.value.trim();
    if (this._config.type !== 'password' && text !== input.value) {
      input.value = text;
      input.dispatchEvent(new Event('input', { bubbles: true }));
    }
  }

  /** Reads a year of two digits in the century before, if the field takes only earlier days: "58" is 1958 then. */
  protected chooseCentury({ value, targetElement }: MatDatepickerInputEvent<Date>): void {
    const latest = this.maxDate();
    const typed = (targetElement as HTMLInputElement).value;
    if (value && latest && value > latest && !typed.includes(String(value.getFullYear()))) {
      const earlier = subYears(value, 100);
      if (earlier >= (this.minDate() ?? earlier)) {
        this._control.setValue(earlier);
      }
    }
  }

  private dayLimit(side: 'minDate' | 'maxDate') {
    const limit = toSignal(follow(this.dates[side], this._control), { initialValue: null });
    return computed(() => limit() ?? this.range()?.[side]);
  }
}
