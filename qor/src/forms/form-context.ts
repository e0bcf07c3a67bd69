import { Directive, signal } from '@angular/core';
import { EMPTY, Observable, defaultIfEmpty, defer, filter, finalize, switchMap, tap } from 'rxjs';
import { QorFormGroup } from './form-group';

/** What a button of a form does. The form stays closed until what it gives ends. */
export type FormAction = (form: QorFormGroup) => Observable<unknown> | void;
export type FormActions = Record<string, FormAction>;

/**
 * Runs for a form in which all is right. Otherwise its errors show, and `refuse` may say more. `leave` may tell who has
 * closed the form before its checks had ended.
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

/** For a form that is always open and has one button, which saves it. */
export function qorFormEditOnlyActions(save: FormAction): FormActions {
  return { save: whenValid(save) };
}

/** Stands around a form and its buttons. One thing runs at a time, and no second press starts another. */
@Directive({
  selector: '[qorFormContext]',
  exportAs: 'qorFormContext',
  // The browser's own way to send a form loads the page anew.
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

  /** Follows what goes on, and keeps the form closed until all of it has ended. Its buttons tell of `name` meanwhile. */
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
      // It has told the customer of a failure. What was typed is still there.
      .subscribe({ error: (failure) => failure instanceof Error && console.error(failure) });
  }
}
