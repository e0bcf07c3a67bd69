/*
 * Checks what the dialog tells after a mailed link was accepted, refused or left unanswered. The
 * helper open hands the dialog a finished action as its data and returns two Subjects, imported
 * and changed, through which a test answers the import and the change of step separately. This
 * makes the moment between the two requests visible.
 */
import { TestBed } from '@angular/core/testing';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { Subject } from 'rxjs';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { AdesioneStorageKey } from '../../models/storage-keys';
import {
  ConfirmContractError,
  ConfirmContractSuccess,
  ValidEmail,
  ValidEmailError,
  ValidEmailSuccess,
} from '../../stores/adesione-store/adesione.actions';
import { LinkValidationDialogComponent } from './link-validation-dialog.component';

function open(data: object) {
  // The same Subject serves each call, so a retry listens to it again and the test can simply emit
  // the next reply.
  const imported = new Subject<{ esito: boolean } | null>();
  const changed = new Subject<unknown>();
  const repository = {
    importContratto: vi.fn(() => imported),
    changeStepContratto: vi.fn(() => changed),
    trackQelmoEvent: vi.fn(() => new Subject()),
  };
  const close = vi.fn();
  const dispatch = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: AdesioneRepository, useValue: repository },
      { provide: MatDialogRef, useValue: { close } },
      { provide: Store, useValue: { dispatch } },
      { provide: MAT_DIALOG_DATA, useValue: data },
    ],
  });
  const fixture = TestBed.createComponent(LinkValidationDialogComponent);
  const host: HTMLElement = fixture.nativeElement;
  const text = async () => {
    await fixture.whenStable();
    return host.textContent;
  };
  // Does nothing if no button has the label, unlike a helper that throws. The test with the
  // refused link can therefore press in both of its rows.
  const press = async (label: string) =>
    [...host.querySelectorAll('button')].find(({ textContent }) => textContent?.trim() === label)?.click();
  return { text, press, imported, changed, repository, close, dispatch };
}

afterEach(() => localStorage.clear());

it('a contract is called complete only after the server has completed it', async () => {
  localStorage.setItem(AdesioneStorageKey.CampagneMarketingCode, 'spring');
  const { text, press, imported, changed, repository } = open(new ConfirmContractSuccess('12', 't', 'auth'));
  expect(await text()).toContain('Sto verificando il link…');
  // A null reply is no confirmation, so the customer is offered another try.
  imported.next(null);
  expect(await text()).toContain('Non abbiamo la conferma');
  await press('Riprova');
  expect(await text()).toContain('Sto verificando il link…');
  // The import alone is not enough: the text stays the same until the change of step has been
  // answered too.
  imported.next({ esito: true });
  expect(await text()).toContain('Sto verificando il link…');
  changed.next(null);
  expect(await text()).toContain('Contratto completato');
  expect(repository.importContratto.mock.calls).toEqual([
    ['12', 'auth'],
    ['12', 'auth'],
  ]);
  expect(repository.changeStepContratto).toHaveBeenCalledWith('12', 'auth', 'complete');
  // The campaign hears of the contract once, although the import ran twice.
  expect(repository.trackQelmoEvent.mock.calls).toEqual([['spring', '12']]);
});

it('a customer with a confirmed address can continue an unfinished contract', async () => {
  const { text, imported, repository } = open(new ValidEmailSuccess('12', 't', 'auth'));
  // For a confirmed address an unfinished contract is a good result, and no change of step is
  // requested.
  imported.next({ esito: false });
  expect(await text()).toContain('Adesso puoi proseguire con il contratto.');
  expect(repository.changeStepContratto).not.toHaveBeenCalled();
  expect(repository.trackQelmoEvent).not.toHaveBeenCalled();
});

/**
 * The stage is the last part of the token: the repeated links below expect an import for 12.
 */
const address = new ValidEmail('link|x|12', 'auth');

it.each([
  [400, 'Link non valido', []],
  [0, 'Link non verificato', [[{ ...address, isRepeated: true }]]],
])('"Riprova" checks a link again unless the server has refused it: %i', async (status, told, asked) => {
  const { text, press, close, dispatch } = open(new ValidEmailError({ status }, address));
  expect(await text()).toContain(told);
  await press('Riprova');
  // After status 0 the failed action goes out again, marked as repeated, and the dialog closes.
  // After status 400 neither happens.
  expect([dispatch.mock.calls, close.mock.calls.length]).toEqual([asked, asked.length]);
});

// With an import that is not complete, the address is only perhaps confirmed and the contract
// stays unsure. A complete import proves that the earlier try worked, so both kinds report
// success.
it.each([
  [ValidEmailError, false, 'Forse hai già confermato'],
  [ValidEmailError, true, 'Validazione completata'],
  [ConfirmContractError, false, 'Non abbiamo la conferma'],
  [ConfirmContractError, true, 'Contratto completato'],
])(
  'a repeated link may be refused because the first try was accepted: %o, contract complete: %s',
  async (Bad, esito, told) => {
    // The mark isRepeated is what makes a status 400 ambiguous: the first try may have used the
    // link up.
    const failedAction = { ...address, isRepeated: true } as never;
    const { text, imported, changed, repository } = open(new Bad({ status: 400 }, failedAction));
    expect(repository.importContratto.mock.calls).toEqual([['12', 'auth']]);
    imported.next({ esito });
    // Reaches nobody when esito is false, because the dialog has then not asked for the change of
    // step.
    changed.next(null);
    expect(await text()).toContain(told);
  },
);
