/*
 * Tests how the server's refusals of a password change become errors of form controls. Each table
 * row runs against a fresh form, and getFormGroupErrors reads the result back as strings of field
 * and error. The last test covers a server refusal that arrives while an asynchronous check is
 * pending.
 */
import { FormControl, FormGroup } from '@angular/forms';
import { Subject } from 'rxjs';
import { PasswordChangeErrors, getFormGroupErrors, passwordErrorsHandler } from './password-errors';

describe('passwordErrorsHandler', () => {
  const form = () => new FormGroup({ current: new FormControl('a'), password: new FormControl('b') });

  // In the second row invalidCredential suppresses incompleteCredential, so "current_required" is
  // absent. In the third row a wait of 0 minutes gives no error.
  it.each<[PasswordChangeErrors | undefined, string[]]>([
    [
      { passwordValidatorErrors: {}, lastDistinctPasswordNumber: 3 },
      ['password_policy', 'password_lastDistinctPasswordNumber'],
    ],
    [
      { minutesBetweenPasswordChanges: 5, invalidCredential: true, incompleteCredential: true },
      ['current_invalid', 'password_minutesBetweenPasswordChanges'],
    ],
    [{ incompleteCredential: true, minutesBetweenPasswordChanges: 0 }, ['current_required']],
    [{}, []],
    [undefined, []],
  ])('%o', (errors, expected) => {
    const group = form();
    const { current, password } = group.controls;
    expect(passwordErrorsHandler(errors, password, current)).toBe(expected.length > 0);
    expect(getFormGroupErrors(group)).toEqual(expected);
  });

  it('ignores errors of the current password in a form without that field', () => {
    const { password } = form().controls;
    expect(passwordErrorsHandler({ invalidCredential: true }, password)).toBe(false);
  });

  it('keeps the errors when a running check of the password ends', () => {
    const check = new Subject<null>();
    const password = new FormControl('a', null, () => check);
    // Setting the value starts the asynchronous validator, which stays pending until the subject
    // emits.
    password.setValue('b');
    passwordErrorsHandler({ lastDistinctPasswordNumber: 3 }, password);
    // If the handler had not ended the check, this late null would replace the server's errors.
    check.next(null);
    check.complete();
    expect(password.errors).toEqual({ lastDistinctPasswordNumber: 3 });
  });
});
