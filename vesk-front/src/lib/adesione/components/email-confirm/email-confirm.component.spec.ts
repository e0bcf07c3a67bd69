/*
 * Follows one customer through three presses of the button: a lost answer, an address that is
 * still unconfirmed and a confirmed one. The test replies through a Subject that is replaced with
 * each request, and it counts the requests at the end.
 */
import { TestBed } from '@angular/core/testing';
import { MatDialogRef } from '@angular/material/dialog';
import { provideStore } from '@ngrx/store';
import { Subject, defer } from 'rxjs';
import { createStateReducer } from '@dalo/store/store-class';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { Sending } from '@vesk-common/sending/sending';
import { AdesioneStore, adesioneInitialState } from '../../stores/adesione-store/adesione.store';
import { EmailConfirmComponent } from './email-confirm.component';

it('each press asks the server once whether the email address is confirmed', async () => {
  let answer = new Subject<unknown>();
  // Keeps the newest Subject in answer, so the test replies to the latest request.
  const ask = vi.fn((..._ids: number[]) => (answer = new Subject()));
  // Counts on subscription, not on the call, as a cold HTTP request would.
  const getValidationActions = (...ids: number[]) => defer(() => ask(...ids));
  const adesione = {
    ...adesioneInitialState,
    config: { adesione: { idAdesione: 4 } } as never,
    extraModel: { IdStage: 9, Token: 't', isLoading: false },
  };
  TestBed.configureTestingModule({
    providers: [
      provideStore({ adesione: createStateReducer(AdesioneStore) }, { initialState: { adesione } }),
      { provide: AdesioneRepository, useValue: { getValidationActions } },
      { provide: MatDialogRef, useValue: { close: () => {} } },
    ],
  });
  const fixture = TestBed.createComponent(EmailConfirmComponent);
  fixture.componentRef.setInput(
    'sent',
    TestBed.runInInjectionContext(() => new Sending()),
  );
  const done = vi.fn();
  fixture.componentInstance.done.subscribe(done);
  await fixture.whenStable();
  // The back button comes first, so the last one starts the check.
  const button: HTMLButtonElement = fixture.nativeElement.querySelector('button:last-child');
  const label = async () => {
    await fixture.whenStable();
    return button.textContent?.trim();
  };
  const press = async () => {
    // The second click comes before the page is drawn again, so a disabled button alone would not
    // stop it.
    button.click();
    button.click();
    expect(await label()).toBe('Sto verificando…');
  };

  await press();
  answer.error(new Error('no answer'));
  expect(await label()).toBe('Ho seguito le istruzioni');
  expect(fixture.nativeElement.textContent).toContain('Non sappiamo se il tuo indirizzo è confermato.');
  await press();
  // A true confirmEmail means that the confirmation is still due.
  answer.next({ toContinue: { confirmEmail: true } });
  answer.complete();
  expect(await label()).toBe('Ho seguito le istruzioni');
  expect(done).not.toHaveBeenCalled();
  await press();
  // A phone number that is still unconfirmed does not hold this phase back.
  answer.next({ toContinue: { confirmEmail: false, confirmPhone: true } });
  expect(done).toHaveBeenCalledExactlyOnceWith(true);
  // Six clicks in three pairs give three requests, each with stage 9 and offer 4.
  expect(ask.mock.calls).toEqual([
    [9, 4],
    [9, 4],
    [9, 4],
  ]);
});
