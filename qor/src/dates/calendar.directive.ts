import { Directive, ElementRef, inject, input } from '@angular/core';
import { NgControl } from '@angular/forms';
import { MatDateRangePicker, MatDatepicker } from '@angular/material/datepicker';
import { fromEvent, take, takeUntil } from 'rxjs';

/**
 * Opens the calendar when the customer clicks its date field. The field counts as untouched while the calendar is open,
 * because the customer hasn't finished.
 */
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

  /**
   * Closes the calendar when the customer types a digit or pastes. The field gets the focus before the browser writes
   * the key, so that no digit is lost.
   */
  private type({ key, ctrlKey, metaKey }: KeyboardEvent): void {
    if (/^\d$/.test(key) || (/^v$/i.test(key) && (ctrlKey || metaKey))) {
      if (document.activeElement !== this.field) {
        this.field.focus();
        this.field.select();
      }
      this.qorCalendar().close();
    }
  }
}
