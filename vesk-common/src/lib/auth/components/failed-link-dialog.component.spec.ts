/*
 * Checks the text of the dialog for three failures: a refusal with a known reason, a refusal
 * without one, and a server in trouble.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { FailedLinkDialogComponent } from './failed-link-dialog.component';

it.each([
  [400, { credential: { passwordExpired: true } }, 'La tua password è scaduta.'],
  [400, null, 'Il link non è valido o è scaduto.'],
  [503, null, 'Sembra ci siano problemi di connessione al server'],
])('tells why a sign-in by link has failed (%i, %o)', (status, errors, reason) => {
  // The dialog's reference and the store are empty objects, enough to create and render the
  // dialog. A test that presses a button would need real members here.
  TestBed.configureTestingModule({
    providers: [
      { provide: MAT_DIALOG_DATA, useValue: { error: new HttpErrorResponse({ status, error: { errors } }) } },
      { provide: MatDialogRef, useValue: {} },
      { provide: Store, useValue: {} },
    ],
  });
  const fixture = TestBed.createComponent(FailedLinkDialogComponent);
  // The text is in the page only after this first change detection.
  fixture.detectChanges();
  expect((fixture.nativeElement as HTMLElement).textContent).toContain(reason);
});
