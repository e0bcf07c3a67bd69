import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Observable, of, throwError } from 'rxjs';
import { VeskResponse } from '@vesk-common/http/vesk-response';
import { RegistrazioneService } from '../../services/registrazione.service';
import { UserService } from '../../services/user.service';
import { InserimentoNuovaPasswordModalComponent } from '../inserimento-nuova-password-modal/inserimento-nuova-password-modal.component';

type Reply = Observable<VeskResponse<{ passwordChanged: boolean }>>;

const refusal = (errors: object | null = null, status = 400): Reply =>
  throwError(() => new HttpErrorResponse({ status, error: { errors } }));

const WAIT = { credentialErrors: { minutesBetweenPasswordChanges: 30 } };
const REPEATED = { credentialErrors: { lastDistinctPasswordNumber: 3 } };
const FAILED = 'Il cambio password non è andato a buon fine';

/** Types a new password and submits it once for each reply. */
function send(...replies: Reply[]) {
  return fillAndSend(2, ...replies);
}

/** Fills in only the first `fields` inputs. */
function fillAndSend(fields: number, ...replies: Reply[]) {
  const setNewPasswordUnauth = vi.fn();
  replies.forEach((reply) => setNewPasswordUnauth.mockReturnValueOnce(reply));
  TestBed.configureTestingModule({
    providers: [
      { provide: MAT_DIALOG_DATA, useValue: { token: 'abc' } },
      { provide: MatDialogRef, useValue: { close: vi.fn() } },
      { provide: UserService, useValue: { setNewPasswordUnauth } },
      {
        provide: RegistrazioneService,
        useValue: { checkPasswordPolicy: () => of({ data: { minLength: 8 } }) },
      },
    ],
  });
  const fixture = TestBed.createComponent(InserimentoNuovaPasswordModalComponent);
  const page: HTMLElement = fixture.nativeElement;
  fixture.detectChanges();
  [...page.querySelectorAll('input')].slice(0, fields).forEach((input) => {
    input.value = 'Benvenuto2';
    input.dispatchEvent(new Event('input'));
  });
  replies.forEach(() => {
    fixture.componentInstance.sending.reopen();
    fixture.detectChanges();
    page.querySelector('form')!.dispatchEvent(new Event('submit', { cancelable: true }));
    fixture.detectChanges();
  });
  const isTicked =
    fixture.componentInstance.form.controls.password.valid && page.querySelector('.validated-async') !== null;
  const isLocked = fixture.componentInstance.form.locked();
  return { text: page.textContent, sent: setNewPasswordUnauth.mock.calls, isTicked, isLocked };
}

describe('a new password after a forgotten one', () => {
  it.each<[string, Reply[], string, number]>([
    ['was set', [of({ data: { passwordChanged: true } })], 'Nuova password impostata', 1],
    ['was not set', [of({ data: { passwordChanged: false } })], FAILED, 1],
    ['was refused without a reason', [refusal()], FAILED, 1],
    ['breaks the rules', [refusal({ passwordErrors: true, ...REPEATED })], 'Usa almeno 8 caratteri.', 1],
    ['was used before', [refusal(REPEATED), refusal()], 'diversa dalle ultime password', 1],
    ['is changed too soon, and is sent again', [refusal(WAIT), refusal(WAIT)], 'devi attendere 30 minuti', 2],
  ])('%s', (_outcome, replies, text, calls) => {
    const outcome = send(...replies);
    expect(outcome.text).toContain(text);
    expect(outcome.sent).toEqual(Array(calls).fill([{ token: 'abc', password: 'Benvenuto2' }]));
  });

  it('may have been set after a lost answer, even if the server refuses the next try', () => {
    const { text } = send(refusal(undefined, 503), refusal());
    expect(text).toContain('Non sappiamo se la nuova password è già attiva');
  });

  it.each([
    ['when the form can not be sent', 1, 0],
    ['when it is sent before its check has ended', 2, 1],
  ])('is not marked as checked %s', (_when, fields, calls) => {
    const { isTicked, sent } = fillAndSend(fields, refusal(undefined, 503));
    expect([isTicked, sent.length]).toEqual([false, calls]);
  });

  it('does not lock the form during its check when the confirmation is missing', () => {
    expect(fillAndSend(1, refusal()).isLocked).toBe(false);
  });
});
