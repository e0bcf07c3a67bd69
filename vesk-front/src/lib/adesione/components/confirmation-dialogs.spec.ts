/*
 * Drives two dialogs, one for contact data and one for the contract, against a mock HTTP server
 * and checks which requests leave, what the customer reads and with what value the dialog closes.
 * The helper open builds the store, creates the dialog and returns functions that read text, type
 * a code, press buttons and collect requests. The tests answer the collected requests by hand, so
 * they decide when and how the server replies. Collecting also removes requests from the mock
 * server, so a second look shows just what has been sent since the first.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Store, provideStore } from '@ngrx/store';
import { createStateReducer } from '@dalo/store/store-class';
import { QorFlagMessage } from '@qor/feedback/flag-message';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { ValidationLoaded } from '../stores/adesione-store/adesione.actions';
import { AdesioneStore, adesioneInitialState } from '../stores/adesione-store/adesione.store';
import { ContractConfirmationDialogComponent } from './contract-confirmation-dialog/contract-confirmation-dialog.component';
import { RecapitiValidationDialogComponent } from './recapiti-validation-dialog/recapiti-validation-dialog.component';

/**
 * The paths are what remains of a URL after the stage id, as calls below cuts it.
 */
const PHONE = 'otp/phone/send-phone-verification-code';
const PHONE_CHECK = 'otp/phone/check-phone-verification-code';
const LINK = 'email/send-email-verification-token';
const SIGNATURE = 'otp/phone/send-contract-confirmation-code';
const SIGNATURE_CHECK = 'otp/phone/check-contract-confirmation-code';

/**
 * A reply with status 400 is a definite no, unlike a lost answer or a status 500, after which the
 * outcome is unknown.
 */
const REFUSED = { status: 400, statusText: 'Refused' };

describe('the dialogs that ask for a confirmation', () => {
  function open(dialog: Type<unknown>, actions?: object) {
    // The stage must be in the store before the dialog exists, because the contract dialog reads
    // it in its constructor and sends its first request there.
    const adesione = {
      ...adesioneInitialState,
      extraModel: { IdStage: 9, Token: 't', isLoading: false },
    };
    const close = vi.fn();
    TestBed.configureTestingModule({
      providers: [
        provideStore({ adesione: createStateReducer(AdesioneStore) }, { initialState: { adesione } }),
        ...provideMockServer(),
        { provide: QorFlagMessage, useValue: { warning: () => {} } },
        { provide: MatDialogRef, useValue: { close } },
        {
          provide: MAT_DIALOG_DATA,
          useValue: { actions, emailValidationLandingUrl: '/email' },
        },
      ],
    });
    const server = TestBed.inject(HttpTestingController);
    // The spy has to be in place before createComponent, since the dialogs dispatch while they are
    // being created. It calls through, so the reducer still runs.
    const dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
    const fixture = TestBed.createComponent(dialog);
    const host: HTMLElement = fixture.nativeElement;
    // With stage 9, a URL ending in "/9/otp/phone/x" gives the path "otp/phone/x". A request for
    // another stage gives undefined and fails the comparison.
    const calls = () =>
      server.match(() => true).map((call) => ({ call, path: call.request.url.split('/9/')[1] }));
    // Collapsing white space lets a test look for a sentence that the template breaks over several
    // lines.
    const text = async () => {
      await fixture.whenStable();
      return host.textContent!.replace(/\s+/g, ' ');
    };
    // Waits first, so that the label is the one of the current state. A label that no button has
    // makes the call throw, so a press also checks that the button exists.
    const press = async (label: string) => {
      await fixture.whenStable();
      [...host.querySelectorAll('button')].find(({ textContent }) => textContent?.trim() === label)!.click();
    };
    const type = async (code: string) => {
      await fixture.whenStable();
      const field = host.querySelector('input')!;
      field.value = code;
      // Setting the value from code fires no event, so the form would not notice the new code
      // without this one.
      field.dispatchEvent(new Event('input'));
    };
    return { calls, text, press, type, close, dispatch, leave: () => fixture.destroy() };
  }

  // In the rows, sent lists the requests in the order in which they leave, and next is part of a
  // button label in the phase after the phone check. Null means that no phase follows and the
  // dialog closes at once.
  it.each([
    { confirmPhone: true, confirmEmail: true, sendEmail: true, sent: [LINK, PHONE], next: 'Ho seguito' },
    { confirmPhone: true, confirmEmail: true, sendEmail: false, sent: [PHONE], next: 'Ho seguito' },
    { confirmPhone: true, confirmEmail: false, sendEmail: true, sent: [LINK, PHONE], next: 'Continua' },
    { confirmPhone: true, confirmEmail: false, sendEmail: false, sent: [PHONE], next: null },
    { confirmPhone: false, confirmEmail: true, sendEmail: true, sent: [LINK], next: 'Ho seguito' },
    { confirmPhone: false, confirmEmail: true, sendEmail: false, sent: [], next: 'Ho seguito' },
    { confirmPhone: false, confirmEmail: false, sendEmail: true, sent: [LINK], next: 'Continua' },
  ])('ask for the confirmations that the server requires: %o', async ({ sent, next, ...actions }) => {
    const { calls, text, press, type, close, dispatch } = open(RecapitiValidationDialogComponent, actions);
    // The messages leave on opening, before the customer does anything. This also takes them off
    // the mock server, so the check of the code is the first entry later.
    expect(calls().map(({ path }) => path)).toEqual(sent);
    expect(dispatch.mock.calls).toEqual([[new ValidationLoaded()]]);
    if (actions.confirmPhone) {
      expect(await text()).toContain('SMS con un codice di verifica');
      await type('123456');
      await press('Verifica');
      calls()[0].call.flush({ isValid: true });
    }
    if (next) {
      expect(await text()).toContain(next);
      expect(close).not.toHaveBeenCalled();
    }
    if (next === 'Continua') {
      await press(next);
    }
    // "Ho seguito" is not pressed here, so that dialog is still open. In the other rows it has
    // closed exactly once.
    expect(close.mock.calls).toEqual(next === 'Ho seguito' ? [] : [['SUCCESS']]);
  });

  it('check each code once, without its separators, and let the customer type another', async () => {
    const { calls, text, press, type, close } = open(RecapitiValidationDialogComponent, {
      confirmPhone: true,
    });
    // Takes away the request that sent the SMS, so that the lists below hold checks of codes
    // alone.
    calls();
    await press('Verifica');
    expect(await text()).toContain('Il codice di verifica è un campo obbligatorio.');
    // Spaces, a hyphen and a dash between the digits are dropped: the request body below carries
    // 12345.
    await type(' 12 3-4–5 ');
    await press('Verifica');
    // A press during the check must not send a second request, so repeated is empty.
    await press('Sto verificando…');
    const [{ call, path }, ...repeated] = calls();
    expect([path, call.request.body, repeated]).toEqual([PHONE_CHECK, { codiceOtp: '12345' }, []]);
    // An answer without isValid counts as a wrong code. Pressing again with the same code then
    // sends nothing.
    call.flush({});
    expect(await text()).toContain('Il codice di verifica non è valido.');
    await press('Verifica');
    expect(calls()).toEqual([]);

    await type('2');
    expect(await text()).not.toContain('non è valido');
    await press('Verifica');
    // A refusal without a reason says nothing about the code, so the same code can be sent again.
    calls()[0].call.flush({}, REFUSED);
    expect(await text()).toContain('Non siamo riusciti a verificare il codice.');
    await press('Verifica');
    expect(await text()).not.toContain('Non siamo riusciti');
    const [late, ...more] = calls();
    expect(more).toEqual([]);
    expect(close).not.toHaveBeenCalled();
    // Leaving cancels the check that is still waiting for an answer.
    await press('Torna indietro');
    expect([close.mock.calls.length, late.call.cancelled]).toEqual([1, true]);
  });

  it('say that a code may have been accepted when the answer was lost', async () => {
    const { calls, text, press, type, close } = open(ContractConfirmationDialogComponent);
    calls();
    await type('123456');
    await press('Verifica');
    // A network error leaves open whether the server took the code, so the dialog neither closes
    // nor sends it again by itself.
    calls()[0].call.error(new ProgressEvent('error'));
    expect(await text()).toContain('Non sappiamo se il codice è stato accettato.');
    expect([close.mock.calls, calls()]).toEqual([[], []]);
  });

  it.each([
    [{ confirmPhone: true }, "l'SMS"],
    [{ confirmEmail: true, sendEmail: true }, "l'email"],
    [{ sendEmail: true }, "l'email"],
  ])('say that a message was sent only after the server has sent it: %o', async (actions, what) => {
    for (const [answer, told] of [
      [{}, /ti abbiamo inviato/i],
      [REFUSED, `Non siamo riusciti a inviarti ${what}`],
      [{ status: 500, statusText: '' }, `Non sappiamo se ${what}`],
    ] as const) {
      // TestBed refuses a new configuration once it has created something, so it is reset before
      // each of the three answers.
      TestBed.resetTestingModule();
      const { calls, text } = open(RecapitiValidationDialogComponent, actions);
      expect(await text()).toContain('ti stiamo inviando');
      expect(await text()).not.toMatch(/ti abbiamo inviato/i);
      calls()[0].call.flush({}, answer);
      expect(await text()).toMatch(told);
      // Only the row for success holds a regular expression, so the type of told says whether the
      // text may claim that the message was sent.
      expect(/ti abbiamo inviato/i.test(await text())).toBe(told instanceof RegExp);
    }
  });

  it('send an email even if the customer does not wait for it', async () => {
    const { calls, press, close, leave } = open(RecapitiValidationDialogComponent, { sendEmail: true });
    await press('Continua');
    // The request for the email has to outlive the dialog, or a quick customer would never get the
    // link.
    leave();
    expect([close.mock.calls, calls()[0].call.cancelled]).toEqual([[['SUCCESS']], false]);
  });

  it('sign the contract with the code from the SMS', async () => {
    const { calls, text, press, type, close } = open(ContractConfirmationDialogComponent);
    expect(calls().map(({ path }) => path)).toEqual([SIGNATURE]);
    await type('1');
    await press('Verifica');
    const [first] = calls();
    expect(first.path).toBe(SIGNATURE_CHECK);
    // This refusal names its reason, so the customer reads that the code is wrong and can type
    // another.
    first.call.flush({ errors: { invalidOtp: true } }, REFUSED);
    expect(await text()).toContain('Il codice di verifica non è valido.');
    await type('2');
    await press('Verifica');
    calls()[0].call.flush({ isValid: true });
    expect(close.mock.calls).toEqual([[true]]);
  });
});
