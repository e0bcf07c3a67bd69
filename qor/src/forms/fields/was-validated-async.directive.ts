import { Directive, DoCheck, OnDestroy, inject, signal } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { MatFormField } from '@angular/material/form-field';
import { Subscription, startWith } from 'rxjs';
import { QorFormControl } from '../form-control';
import { isUnchecked } from '../unchecked';

/** Marks a field after an asynchronous check. The styles then show an icon for its result. */
@Directive({ selector: 'mat-form-field', host: { '[class.validated-async]': 'wasValidated()' } })
export class FormFieldWasValidatedAsyncDirective implements DoCheck, OnDestroy {
  protected readonly wasValidated = signal(false);

  private readonly field = inject(MatFormField);
  private control?: AbstractControl | null;
  private following?: Subscription;

  ngDoCheck(): void {
    const control = this.field._control?.ngControl?.control;
    if (control !== this.control) {
      this.control = control;
      this.following?.unsubscribe();
      // The check may run already, in a form that is drawn again.
      this.following = control?.events
        .pipe(startWith(null))
        .subscribe(() =>
          this.wasValidated.update((was) => isBeingChecked(control) || (was && !isUnchecked(control))),
        );
    }
  }

  ngOnDestroy(): void {
    this.following?.unsubscribe();
  }
}

/** A field that waits for its list is pending too, but isn't being checked. */
function isBeingChecked(control: AbstractControl): boolean {
  return control.pending && !(control instanceof QorFormControl && control.isListPending());
}
