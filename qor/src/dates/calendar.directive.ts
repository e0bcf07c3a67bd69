import { Directive, ElementRef, inject, input } from '@angular/core';
import { NgControl } from '@angular/forms';
import { MatDateRangePicker, MatDatepicker } from '@angular/material/datepicker';
import { fromEvent, take, takeUntil } from 'rxjs';

/** Opens a calendar with a click into its field. Who is in the calendar, or types a day instead, hasn't left the field. */
@Directive({ selector: 'input[qorCalendar]', host: { '(click)': 'open()', '(focusout)': 'stay()' } })
export class QorCalendarDirective {
  readonly qorCalendar = input.required<MatDatepicker<Date> | MatDateRangePicker<Date>>();

  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private readonly ngControl = inject(NgControl, { self: true });

  protected open(): void {
    const calendar = this.qorCalendar();
    calendar.open();
    if (!calendar.opened) {
      return;
    }
    const closed = calendar.closedStream.pipe(take(1));
    fromEvent<KeyboardEvent>(document, 'keydown')
      .pipe(takeUntil(closed))
      .subscribe((event) => this.type(event));
    closed.subscribe(() => this.ngControl.control?.markAsUntouched());
  }

  protected stay(): void {
    if (this.qorCalendar().opened) {
      this.ngControl.control?.markAsUntouched();
    }
  }

  /** A key writes where the focus is once it is heard: the first digit is not lost. */
  private type({ key, ctrlKey, metaKey }: KeyboardEvent): void {
    if (/^\d$/.test(key) || (key === 'v' && (ctrlKey || metaKey))) {
      if (document.activeElement !== this.field) {
        this.field.focus();
        this.field.select();
      }
      this.qorCalendar().close();
    }
  }
}
