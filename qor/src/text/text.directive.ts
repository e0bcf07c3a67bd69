import { AutofillMonitor } from '@angular/cdk/text-field';
import { AfterViewInit, Directive, DoCheck, ElementRef, OnDestroy, inject } from '@angular/core';
import { FormGroupDirective, NgControl, Validators } from '@angular/forms';
import { ShowOnDirtyErrorStateMatcher } from '@angular/material/core';
import { MatFormFieldControl } from '@angular/material/form-field';
import { Subject } from 'rxjs';

let count = 0;
/**
 * Errors show only after the customer has typed something, because a dialog may take the focus out of an empty field.
 */
const errorStateMatcher = new ShowOnDirtyErrorStateMatcher();

/**
 * A text field, `<input qorText formControlName="…" />`, for screens that show when the app starts. There `matInput`
 * would take too long, because its first use tests all input types of the browser.
 */
@Directive({
  selector: 'input[qorText]',
  providers: [{ provide: MatFormFieldControl, useExisting: QorTextDirective }],
  host: {
    class: 'mat-mdc-input-element mat-mdc-form-field-input-control mdc-text-field__input',
    '[id]': 'id',
    '[required]': 'required',
    '[attr.aria-invalid]': 'errorState',
    '(focus)': 'setFocused(true)',
    '(blur)': 'setFocused(false)',
  },
})
export class QorTextDirective implements MatFormFieldControl<string>, AfterViewInit, DoCheck, OnDestroy {
  readonly id = `qor-text-${++count}`;
  readonly placeholder = '';
  readonly stateChanges = new Subject<void>();
  readonly ngControl = inject(NgControl, { self: true });
  focused = false;
  autofilled = false;
  errorState = false;

  private readonly input = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private readonly form = inject(FormGroupDirective, { optional: true });
  private readonly autofill = inject(AutofillMonitor);

  get value(): string {
    return this.input.value;
  }

  get empty(): boolean {
    return !this.value && !this.autofilled;
  }

  get shouldLabelFloat(): boolean {
    return this.focused || !this.empty;
  }

  get required(): boolean {
    return Boolean(this.ngControl.control?.hasValidator(Validators.required));
  }

  get disabled(): boolean {
    return Boolean(this.ngControl.disabled);
  }

  /** The browser reports an autofilled field as empty until the customer touches the page. */
  ngAfterViewInit(): void {
    this.autofill.monitor(this.input).subscribe(({ isAutofilled }) => {
      this.autofilled = isAutofilled;
      this.stateChanges.next();
    });
  }

  ngDoCheck(): void {
    const errorState = errorStateMatcher.isErrorState(this.ngControl.control, this.form);
    if (errorState !== this.errorState) {
      this.errorState = errorState;
      this.stateChanges.next();
    }
  }

  ngOnDestroy(): void {
    this.autofill.stopMonitoring(this.input);
  }

  setDescribedByIds(ids: string[]): void {
    this.input.setAttribute('aria-describedby', ids.join(' '));
  }

  onContainerClick(): void {
    this.input.focus();
  }

  protected setFocused(focused: boolean): void {
    this.focused = focused;
    this.stateChanges.next();
  }
}
