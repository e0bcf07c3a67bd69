/*
 * Checks when a confirmed mail address leads to a sign-in. If the tokens name the user, the dialog
 * shows the name and one click is enough; otherwise a further question has to be answered first.
 */
import { TestBed } from '@angular/core/testing';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { of } from 'rxjs';
import { SessionTestBed, sessionOf, tokens } from '@vesk-common/auth/testing/session-test-bed';
import { LazyDialog } from '@vesk-common/lazy/lazy-dialog.service';
import { MailConfermataModalComponent } from './mail-confermata-modal.component';

/**
 * Only the middle part matters here: base64 of a JSON object whose unique_name is the name the
 * page must show.
 */
const namedTokens = {
  access_token: `header.${btoa(JSON.stringify({ unique_name: 'maria' }))}.signature`,
  refresh_token: 'refresh',
};

// Columns: name, tokens, answer to the question, number of questions, signed in or not. An
// undefined answer stands for a refusal.
it.each([
  ['signs in the user whom the dialog names', namedTokens, undefined, 0, true],
  ['asks before it signs in a user whom the tokens do not name', tokens('new').data, true, 1, true],
  ['closes when the customer refuses that user', tokens('new').data, undefined, 1, false],
])('%s', async (_what, auth, answer, questions, isSignedIn) => {
  const ask = vi.fn(async () => ({ afterClosed: () => of(answer) }));
  const close = vi.fn();
  const bed = new SessionTestBed({
    providers: [
      { provide: LazyDialog, useValue: { open: ask } },
      { provide: MatDialogRef, useValue: { close } },
      { provide: MAT_DIALOG_DATA, useValue: { eMailConfirmed: true, auth, fingerprint: '42' } },
    ],
  });
  const page: HTMLElement = TestBed.createComponent(MailConfermataModalComponent).nativeElement;
  TestBed.tick();
  expect(page.textContent?.includes('Stai per accedere come maria.')).toBe(auth === namedTokens);
  page.querySelector('button')?.click();
  bed.answer('user/info', sessionOf('0', [1]));
  // Either outcome ends the wait: an action was dispatched or the dialog was closed.
  await vi.waitFor(() => expect(bed.dispatched.length + close.mock.calls.length).toBeGreaterThan(0));
  expect(ask).toHaveBeenCalledTimes(questions);
  expect(bed.dispatchedTypes.includes('LoginSuccess')).toBe(isSignedIn);
  // The component closes the dialog itself only after a refusal.
  expect(close).toHaveBeenCalledTimes(isSignedIn ? 0 : 1);
});
