import { Directive, signal } from '@angular/core';
import { EMPTY, Observable, defaultIfEmpty, defer, filter, finalize, switchMap, tap } from 'rxjs';
import { QorFormGroup } from './form-group';

/** The action of a form's button. The form is locked until the returned stream ends. */
export type FormAction = (form: QorFormGroup) => Observable<unknown> | void;
export type FormActions = Record<string, FormAction>;

/**
 * Calls `send` if the form is valid. Otherwise the form shows its errors, and `refuse` is called. `leave` is called if
 * the customer closes the form before its checks have ended.
 */
export function whenValid(send: FormAction, refuse?: () => void, leave?: () => void): FormAction {
  return (form) =>
    form.check().pipe(
      defaultIfEmpty(null),
      tap((valid) => (valid === null ? leave?.() : valid || refuse?.())),
      filter(Boolean),
      switchMap(() => send(form) ?? EMPTY),
    );
}

/** For a form that is always editable and has a single button, which saves it. */
export function qorFormEditOnlyActions(save: FormAction): FormActions {
  return { save: whenValid(save) };
}

/** Connects a form with the buttons around it. One action runs at a time: until it ends, further presses do nothing. */
@Directive({
  selector: '[qorFormContext]',
  exportAs: 'qorFormContext',
  // The browser would send the form itself, and load the page anew.
  host: { '(submit)': '$event.preventDefault()' },
})
export class QorFormContext {
  /** The name of the action that runs. */
  readonly running = signal<string | null>(null);

  private form?: QorFormGroup;
  private actions: FormActions = {};

  attach(form: QorFormGroup, actions: FormActions): void {
    this.form = form;
    this.actions = actions;
  }

  run(name: string): void {
    const { form } = this;
    if (form && !form.locked()) {
      this.lockUntil(
        defer(() => this.actions[name]?.(form) ?? EMPTY),
        name,
      );
    }
  }

  /** Subscribes to `end` and locks the form until it ends. The buttons show `name` as the running action. */
  lockUntil(end: Observable<unknown>, name = 'save'): void {
    const { form } = this;
    form?.locks.update((locks) => locks + 1);
    this.running.set(name);
    end
      .pipe(
        finalize(() => {
          form?.locks.update((locks) => locks - 1);
          if (!this.form?.locked()) {
            this.running.set(null);
          }
        }),
      )
      // Each action tells the customer of a failed call itself. Faults of the code are logged.
      .subscribe({ error: (failure) => failure instanceof Error && console.error(failure) });
  }
}
