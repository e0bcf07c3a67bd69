/*
 * Checks what the customer reads about a failed link and whether a retry is offered. Each case
 * renders the modal with a status and the failed action, then presses the first button.
 */
import { TestBed } from '@angular/core/testing';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { CheckPasswordRecoveryToken } from '../../store/recupero-password.actions';
import { CheckMailValidationToken } from '../../store/validazione-mail.actions';
import { LinkNonValidoModalComponent } from './link-non-valido-modal.component';

const address = new CheckMailValidationToken('abc');
const password = new CheckPasswordRecoveryToken('abc');
/**
 * Marks an action as a second try. The same status 400 then reads differently for an address,
 * which the first try may have confirmed, but not for a password check.
 */
const again = { isRepeated: true };

it.each([
  ['the server refuses', 400, address, 'Link non valido'],
  ['the server could not check', 503, address, 'Link non verificato'],
  [
    'may have confirmed an address in the first try',
    400,
    { ...address, ...again },
    'Forse hai già confermato',
  ],
  ['resets a password and is refused in the second try', 400, { ...password, ...again }, 'Link non valido'],
])('tells the customer about a link that %s', async (_what, status, failedAction, told) => {
  const dispatch = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: Store, useValue: { dispatch } },
      { provide: MatDialogRef, useValue: { close: vi.fn() } },
      { provide: MAT_DIALOG_DATA, useValue: { error: { status }, failedAction } },
    ],
  });
  const fixture = TestBed.createComponent(LinkNonValidoModalComponent);
  await fixture.whenStable();
  const host: HTMLElement = fixture.nativeElement;
  expect(host.textContent).toContain(told);
  // Two buttons mean that the first one retries. If there is only one, it must not dispatch
  // anything.
  const [first, close] = host.querySelectorAll('button');
  first.click();
  // The retry has to repeat the same action, marked as repeated.
  expect(dispatch.mock.calls).toEqual(close ? [[{ ...failedAction, ...again }]] : []);
});
