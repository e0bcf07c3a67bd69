import { TextFieldModule } from '@angular/cdk/text-field';
import { ChangeDetectionStrategy, Component, computed, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatIconButton } from '@angular/material/button';
import { MatDatepickerModule } from '@angular/material/datepicker';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatIcon } from '@angular/material/icon';
import { MatInput } from '@angular/material/input';
import { QorCalendarDirective } from '../../dates/calendar.directive';
import { ITALIAN_DATES } from '../../dates/italian-dates';
import { QorCodeDirective } from '../../text/code.directive';
import { QorNumberDirective } from '../../number/number.directive';
import { SelectTriggerMode } from '../../select/list-item';
import { QorSelect } from '../../select/select.component';
import { Live, follow } from '../form-control';
import { QorControlHint } from './control-hint.component';
import { QorFieldBase } from './field-base';
import { standsAboveField } from './label-place';
import { FormFieldWasValidatedAsyncDirective } from './was-validated-async.directive';

export interface InputConfig {
  /**
   * Of "number" the control holds a number, of "code" a text without the blanks that it is written with. "lines" grows
   * with its text.
   */
  type?: 'text' | 'lines' | 'email' | 'password' | 'number' | 'code';
  /** Of a number without decimals: a point can only stand between thousands. */
  isWhole?: boolean;
  /** More letters are refused: cutting them off would change what was pasted. */
  maxLength?: number;
  /** What the phone can fill in. */
  autocomplete?: string;
  /** A password that is typed a second time can't be shown: it would be copied by eye. */
  staysHidden?: boolean;
}

export interface DateConfig {
  minDate?: Live<Date | null | undefined>;
  maxDate?: Live<Date | null | undefined>;
  /** Which days the calendar offers. */
  filterFn?: (date: Date | null) => boolean;
  /** How a day is written that can only be read; dd/MM/yyyy without it. */
  format?: string;
}

export interface SelectConfig {
  multiple?: boolean;
  /** Unless false, a field above the choices searches them. */
  searchable?: boolean;
  searchPlaceholder?: string;
  useDescription?: boolean;
  useMeta?: boolean;
  triggerMode?: SelectTriggerMode;
}

export type FieldConfig = InputConfig | ({ type: 'date' } & DateConfig) | ({ type: 'select' } & SelectConfig);

/** A longer label is always small: it would not fit beside the field's end. */
const LONGEST_LABEL_INSIDE = 28;

/** A control in a frame with its label: typed, a day, or a choice of a list. */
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
    QorControlHint,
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
  protected readonly everyDay = () => true;
  /** Unless the list has a choice of its own for that. */
  protected readonly canBeEmptied = computed(
    () =>
      this._config.type === 'select' &&
      !this._config.multiple &&
      !this._control.isRequired() &&
      !this._control.items().some(({ value }) => value === null || value === ''),
  );

  protected readonly minDate = this.dayLimit('minDate');
  protected readonly maxDate = this.dayLimit('maxDate');

  /** Keyboards and the clipboard leave a blank at the end, which nobody sees. Passwords may want it. */
  protected trim({ target }: Event): void {
    const input = target as HTMLInputElement | HTMLTextAreaElement;
    const text = input.value.trim();
    if (this._config.type !== 'password' && text !== input.value) {
      input.value = text;
      input.dispatchEvent(new Event('input', { bubbles: true }));
    }
  }

  private dayLimit(side: 'minDate' | 'maxDate') {
    const limit = this._config.type === 'date' ? this._config[side] : null;
    return toSignal(follow(limit, this._control), { initialValue: null });
  }
}
