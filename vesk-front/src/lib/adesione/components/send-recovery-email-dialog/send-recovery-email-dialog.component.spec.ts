/*
 * Checks the dialog that mails a link for continuing the contract later: with a typed address,
 * with a known address, and after a lost answer. The helper open builds the component around
 * fakes, and each test decides through the answer subject when and how the server replies.
 */
import { TestBed } from '@angular/core/testing';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Subject } from 'rxjs';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { ZelkRecoveryContractService } from '../../services/zelk-recovery-contract.service';
import { SendRecoveryEmailDialogComponent } from './send-recovery-email-dialog.component';

/**
 * The default page address has a query, a fragment and a trailing slash, so the first test can
 * show that the mailed link contains none of them.
 */
function open(data: object, href = 'https://example.it/adesione/?token=casa#passo') {
  const answer = new Subject<unknown>();
  const sendLinkRecoveryEmail = vi.fn(() => answer);
  const close = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: ZelkRecoveryContractService, useValue: { sendLinkRecoveryEmail } },
      { provide: PageLocation, useValue: { href } },
      { provide: MatDialogRef, useValue: { close } },
      { provide: MAT_DIALOG_DATA, useValue: { idStage: 9, idAdesione: 4, ...data } },
    ],
  });
  const fixture = TestBed.createComponent(SendRecoveryEmailDialogComponent);
  const host: HTMLElement = fixture.nativeElement;
  // Waits until the component has rendered its latest state before reading the text; ok waits
  // likewise before it clicks.
  const text = async () => {
    await fixture.whenStable();
    return host.textContent!;
  };
  const ok = async () => {
    await fixture.whenStable();
    host.querySelector<HTMLElement>('[type=submit]')!.click();
  };
  return { host, text, ok, answer, sendLinkRecoveryEmail, close };
}

it('the customer types an address, and gets one email', async () => {
  const { host, text, ok, answer, sendLinkRecoveryEmail, close } = open({
    emailAddress: '',
    emailPrivacyMessage: '<b>Privacy</b><img src="x" onerror="alert()">',
  });
  expect(await text()).toContain('Inserire un indirizzo email');
  expect(host.querySelector('.privacy')?.innerHTML).toBe('<b>Privacy</b><img src="x">');
  const field = host.querySelector('input')!;
  // The check at the start of each round proves that neither the empty address nor 'anna' sent
  // anything. The valid address is submitted in the last round, after the last check.
  for (const address of ['', 'anna', 'anna@example.it']) {
    expect(sendLinkRecoveryEmail).not.toHaveBeenCalled();
    field.value = address;
    // Setting value from code fires no event, and the form control would miss the new text without
    // this one.
    field.dispatchEvent(new Event('input'));
    await ok();
  }
  // A second submit while the answer is pending must not send again, so one call is expected
  // below.
  await ok();
  expect(sendLinkRecoveryEmail.mock.calls).toEqual([
    [9, 4, 'https://example.it/adesione', 'anna@example.it'],
  ]);
  expect(await text()).toContain("Sto inviando l'email di recupero contratto");
  expect(await text()).not.toContain('Annulla');
  // An empty reply counts as success, and the subject need not complete.
  answer.next(null);
  expect(await text()).toContain('ti abbiamo inviato una email');
  await ok();
  expect(close.mock.calls).toEqual([[true]]);
});

it('a known address gets the email at once, and the dialog tells a failure', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { text, ok, answer, sendLinkRecoveryEmail, close } = open(
    { emailAddress: 'anna@example.it' },
    'https://example.it/adesione//',
  );
  // Opening the dialog is enough to send when the address is known. Both trailing slashes of the
  // page address must be gone.
  expect(sendLinkRecoveryEmail.mock.calls).toEqual([
    [9, 4, 'https://example.it/adesione', 'anna@example.it'],
  ]);
  expect(await text()).toContain('Sto inviando');
  const errors = { emailRequired: true };
  answer.error({ status: 400, error: { errors } });
  expect(await text()).toContain("Errore nell'invio dell'email di recupero del contratto");
  expect(log).toHaveBeenCalledWith("Errore nell'invio dell'email di recupero contratto: ", errors);
  await ok();
  expect(close.mock.calls).toEqual([[false]]);
});

it('after a lost answer the dialog says that the email may have been sent', async () => {
  const { host, text, ok, answer, sendLinkRecoveryEmail } = open({ emailAddress: 'anna@example.it' });
  // Status 0 means that no response arrived, so the dialog may claim neither success nor failure.
  answer.error({ status: 0 });
  expect(await text()).toContain("Non sappiamo se l'email per il recupero del contratto è partita");
  expect(await text()).not.toContain("Errore nell'invio");
  // A subject that has failed passes its error to later subscribers at once, so the repeated
  // request ends like the first. Two calls with equal arguments are expected in all.
  host.querySelector<HTMLElement>('zel-send-state button')!.click();
  await ok();
  expect(sendLinkRecoveryEmail).toHaveBeenCalledTimes(2);
  expect(sendLinkRecoveryEmail.mock.lastCall).toEqual(sendLinkRecoveryEmail.mock.calls[0]);
});
