/*
 * Opens the real dialog through `openDialogOtp`, with only `OtpService` replaced, and uses it as a
 * customer would, by typing and pressing buttons. Each spec with a phone number must set the
 * answer of `sendOtp` before `open`, because the dialog asks for the SMS as soon as it is created.
 * The outcome is read from `closed`, which records what `afterClosed` emits.
 */
import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { NEVER, Observable, Subject, of, throwError } from 'rxjs';
import { ValidazioneOtpDialogResult } from '../../models/otp.models';
import { OtpService } from '../../services/otp.service';
import { openDialogOtp } from './open-dialog-otp';

type Call = (body: object) => Observable<unknown>;

describe('the dialog for a code by SMS', () => {
  const [sendOtp, verifyOtp] = [vi.fn<Call>(), vi.fn<Call>()];

  const open = async (phoneNumber: string | null = '347') => {
    TestBed.configureTestingModule({
      providers: [{ provide: OtpService, useValue: { sendOtp, verifyOtp } }],
    });
    const closed = vi.fn();
    openDialogOtp(TestBed.inject(MatDialog), {
      phoneNumber,
      smsText: 'Codice',
      validationType: 'OtpNewTicket',
    })
      .afterClosed()
      .subscribe(closed);
    // Waits until Angular has drawn the latest state. Expectations about the page would otherwise
    // see the old one.
    const drawn = () => TestBed.inject(ApplicationRef).whenStable();
    await drawn();
    // Searches the whole document, because Material attaches dialogs to an overlay outside any
    // component under test.
    const dialog = document.querySelector('zel-validazione-otp')!;
    const code = () => dialog.querySelector('input')!;
    return {
      dialog,
      closed,
      code,
      drawn,
      // Setting `value` from code fires no event, so the field learns of the text only through
      // this one.
      type: (text: string) => {
        code().value = text;
        code().dispatchEvent(new Event('input'));
      },
      press: async (name: string) => {
        const buttons = [...dialog.querySelectorAll('button')];
        // Finds icon buttons by their label and others by their text. A name without a button is
        // skipped silently and shows up only in a later expectation.
        buttons.find((button) => [button.ariaLabel, button.textContent.trim()].includes(name))?.click();
        await drawn();
      },
    };
  };

  beforeEach(() => [sendOtp, verifyOtp].forEach((call) => call.mockReset()));

  it('can be closed while the SMS is being sent', async () => {
    sendOtp.mockReturnValue(NEVER);
    const { closed, press } = await open();
    await press('Chiudi');
    await vi.waitFor(() =>
      expect(closed).toHaveBeenCalledExactlyOnceWith(ValidazioneOtpDialogResult.Canceled),
    );
  });

  it('says that a customer without a number can not go on', async () => {
    const { dialog, closed, press } = await open(null);
    const heading = dialog.querySelector('h2')!;
    expect(heading.textContent).toBe('Non è possibile procedere senza numero di telefono');
    await vi.waitFor(() => expect(document.activeElement).toBe(heading));
    expect(sendOtp).not.toHaveBeenCalled();
    await press('Chiudi');
    await vi.waitFor(() => expect(closed).toHaveBeenCalledExactlyOnceWith(undefined));
  });

  it('locks the code during its check, and can check it again after a lost answer', async () => {
    // Stays open so that the spec can look at the locked field before the check fails.
    const answer = new Subject();
    sendOtp.mockReturnValue(throwError(() => ({ status: 0 })));
    verifyOtp.mockReturnValueOnce(answer).mockReturnValue(of({ data: { succeed: true } }));
    const { dialog, closed, code, drawn, press, type } = await open();
    expect(dialog.textContent).toContain("Non sappiamo se l'SMS al numero 347 è partito");
    // The space must be gone when the code is sent: '12 34' arrives as '1234'.
    type('12 34');
    await press('Verifica');
    expect(code().readOnly).toBe(true);
    answer.error({ status: 500 });
    await drawn();
    expect(dialog.textContent).toContain('Si è verificato un errore inatteso');
    await press('Verifica');
    expect(verifyOtp).toHaveBeenLastCalledWith(expect.objectContaining({ otp: '1234' }));
    await vi.waitFor(() =>
      expect(closed).toHaveBeenCalledExactlyOnceWith(ValidazioneOtpDialogResult.Verified),
    );
  });
});
