import {
  ChangeDetectionStrategy,
  Component,
  DoCheck,
  ElementRef,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import {
  ControlValueAccessor,
  FormControl,
  FormGroup,
  NgControl,
  ReactiveFormsModule,
  Validators,
} from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatDatepickerModule, MatDateRangePicker } from '@angular/material/datepicker';
import { MatFormFieldModule } from '@angular/material/form-field';
import { endOfDay, startOfDay } from 'date-fns';
import { QorErrorMessagesService } from '../error-messages/error-messages.service';
import { QorCalendarDirective } from './calendar.directive';
import { ITALIAN_DATES } from './italian-dates';

export interface QorDateRange {
  start: Date;
  end: Date;
}

export interface QorDateRangePreset extends QorDateRange {
  title: string;
}

/**
 * A period as a form control. The customer types it, takes it from a calendar or presses a preset. The value is null
 * until both days are valid.
 */
@Component({
  selector: 'qor-date-range-picker',
  imports: [MatButton, MatDatepickerModule, MatFormFieldModule, QorCalendarDirective, ReactiveFormsModule],
  template: `
    <mat-form-field>
      <mat-label>{{ label() }}</mat-label>
      <mat-date-range-input [formGroup]="days" [rangePicker]="calendar" [required]="isRequired">
        <input
          matStartDate
          formControlName="start"
          aria-label="Dal"
          autocomplete="off"
          inputmode="numeric"
          placeholder="gg/mm/aaaa"
          [attr.aria-invalid]="hasError()"
          [errorStateMatcher]="matcher()"
          [qorCalendar]="calendar"
          (dateInput)="read()"
        />
        <input
          matEndDate
          formControlName="end"
          aria-label="Al"
          autocomplete="off"
          inputmode="numeric"
          placeholder="gg/mm/aaaa"
          [attr.aria-invalid]="hasError()"
          [errorStateMatcher]="matcher()"
          [qorCalendar]="calendar"
          (dateInput)="read()"
        />
      </mat-date-range-input>
      <mat-datepicker-toggle matIconSuffix [for]="calendar" />
      <mat-date-range-picker #calendar />
      <mat-error>{{ fault() || error() }}</mat-error>
    </mat-form-field>
    <div>
      @for (preset of presets(); track preset) {
        <button matButton type="button" (click)="choose(preset)">{{ preset.title }}</button>
      }
    </div>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: start;
      column-gap: 24px;
    }

    mat-form-field {
      // The placeholder shows how to write a day.
      --mat-form-field-outlined-input-text-placeholder-color: var(--mat-sys-on-surface-variant);

      flex: 0 1 384px;
    }

    div {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      // As high as the field beside it.
      min-height: 56px;
      margin-inline: -12px;
    }
  `,
  providers: [ITALIAN_DATES],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(focusout)': 'leave($event)' },
})
export class QorDateRangePicker implements ControlValueAccessor, DoCheck {
  readonly label = input.required<string>();
  /** Shown while the control is invalid, unless a wrong day has a text of its own. */
  readonly error = input.required<string>();
  readonly presets = input<readonly QorDateRangePreset[]>([]);

  protected readonly days = new FormGroup({
    start: new FormControl<Date | null>(null),
    end: new FormControl<Date | null>(null),
  });
  private readonly messages = inject(QorErrorMessagesService);
  private readonly ngControl = inject(NgControl, { self: true });
  private readonly calendar = viewChild.required(MatDateRangePicker);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly hasError = signal(false);
  protected readonly fault = signal('');
  protected readonly matcher = computed(() => {
    const hasError = this.hasError();
    return { isErrorState: () => hasError };
  });
  private change: (range: QorDateRange | null) => void = () => {};
  private touch = () => {};

  constructor() {
    this.ngControl.valueAccessor = this;
  }

  protected get isRequired(): boolean {
    return Boolean(this.ngControl.control?.hasValidator(Validators.required));
  }

  ngDoCheck(): void {
    this.hasError.set(Boolean(this.ngControl.invalid && this.ngControl.touched));
    this.fault.set(this.findFault());
  }

  writeValue(range: QorDateRange | null): void {
    this.days.setValue({ start: range?.start ?? null, end: range?.end ?? null });
  }

  registerOnChange(change: (range: QorDateRange | null) => void): void {
    this.change = change;
  }

  registerOnTouched(touch: () => void): void {
    this.touch = touch;
  }

  protected choose({ start, end }: QorDateRange): void {
    this.writeValue({ start, end });
    this.change({ start, end });
  }

  /** The period begins at midnight of the first day and ends with the last millisecond of the last one. */
  protected read(): void {
    const { start, end } = this.days.getRawValue();
    const range = start && end && { start: startOfDay(start), end: endOfDay(end) };
    this.change(range && range.start < range.end ? range : null);
  }

  private findFault(): string {
    const { start, end } = this.days.controls;
    if ([start, end].some((day) => day.hasError('matDatepickerParse'))) {
      return this.messages.text({ matDatepickerParse: true });
    }
    return start.value && end.value && start.value > end.value ? 'La fine del periodo precede l’inizio' : '';
  }

  /** The control is touched once the focus has left both days and the calendar. */
  protected leave({ relatedTarget }: FocusEvent): void {
    if (!this.calendar().opened && !this.host.contains(relatedTarget as Node | null)) {
      this.touch();
    }
  }
}
