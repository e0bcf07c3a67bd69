/*
 * Tests the sign-up page from the outside: the specs type into fields, click buttons, and check
 * the page text, the dialogs and the profile passed to save. The services are stubs, while the
 * component, its form and its validators are the real ones. A spec calls open, which renders the
 * page and fills in the common fields, and then send, which submits. The answer of a mock must be
 * set before the step that uses it, and beforeEach resets the shared mocks so that call counts
 * start at zero.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { provideStore } from '@ngrx/store';
import { Observable, Subject, firstValueFrom, of, throwError } from 'rxjs';
import { ConfigKeys } from '@vesk-common/config/store/config.models';
import { LookupService } from '@vesk-common/lookup';
import { ModuliKeys } from '@vesk-common/moduli/store/moduli.models';
import { OAuthClient } from '@vesk-common/oauth/providers/oauth-client.service';
import { ValidazioneOtpDialogResult } from '../../models/otp.models';
import { RegistrazioneService } from '../../services/registrazione.service';
import { RegistrazioneComponent } from './registrazione.component';
import { FieldsConfig } from './registrazione.form';

const ANNA = 'SRRNNA80A01H223H';
/**
 * Setting and module together turn on requiresSms, so a submit opens the dialog for the code
 * instead of saving.
 */
const SMS = {
  config: { zelOtpSignUpRequired: true, zelOtpSignUpMessage: 'Il codice è {otp}' },
  moduli: { 'fen-hvx-x-014': true },
};
/**
 * With both entries the page hides the credentials and loads the provider's client.
 */
const PROVIDER = { config: { zelOAuthLoginOnly: true }, moduli: { 'fen-hvx-x-063': true } };
/**
 * Fails in the way HttpClient does. Status 0 means that no answer arrived.
 */
const refusal = (status: number, error: unknown) =>
  throwError(() => new HttpErrorResponse({ status, error }));

describe('the sign-up', () => {
  const save = vi.fn<(profilo: object) => Observable<unknown>>();
  const openDialog = vi.fn();
  const loadClient = vi.fn();
  // The claims hold no family name, so the surname still has to be typed.
  const client = {
    getIdentityClaims: () => ({ given_name: 'Anna', email: 'anna@example.it', sub: 'a-1' }),
    getAccessToken: () => 'token',
  };

  const open = async (
    { config, moduli }: { config: ConfigKeys; moduli: ModuliKeys },
    inputs: { continueLink?: string; fieldsConfig?: FieldsConfig } = {},
  ) => {
    TestBed.configureTestingModule({
      providers: [
        provideStore({
          // The reducers ignore their arguments, so the state stays the same for the whole test.
          config: () => ({ config }),
          moduli: () => ({ moduli }),
          // The id is present in all the specs. Without the provider module the component still
          // loads no client.
          oauth: () => ({ oAuthConfigId: 7 }),
        }),
        { provide: LookupService, useValue: { getCanaliContatto: () => throwError(() => 'offline') } },
        { provide: MatDialog, useValue: { open: openDialog } },
        { provide: OAuthClient, useValue: { get: loadClient } },
        {
          provide: RegistrazioneService,
          useValue: {
            getAnagraficaInfoByCodiceCliente: () => of({ idAnagrafica: 1, tipoPersona: 'F' }),
            alreadyExistsUserInAnagrafica: () => of({ exists: false }),
            // A true answer makes the user the holder of the record, so the request uses the
            // user's own tax code for the record.
            existsMatchAnagrafica: () => of({ exists: true }),
            existsUsername: () => of({ exists: false }),
            checkPasswordPolicy: () => of({}),
            createContatto: save,
          },
        },
      ],
    });
    const fixture = TestBed.createComponent(RegistrazioneComponent);
    // The inputs must be set before the first rendering, because ngOnInit reads them once to build
    // the form.
    Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
    await fixture.whenStable();
    const page = fixture.nativeElement as HTMLElement;
    const type = (label: string, text: string) => {
      // Compares the start of the label, so "Email" does not find "Conferma email".
      const field = [...page.querySelectorAll('mat-form-field')].find((candidate) =>
        candidate.querySelector('label')?.textContent?.trim().startsWith(label),
      );
      const input = field?.querySelector('input') as HTMLInputElement;
      input.value = text;
      // The input event passes the text to the control. The blur is needed too, because the
      // customer code is read on blur.
      input.dispatchEvent(new Event('input'));
      input.dispatchEvent(new Event('blur'));
    };
    // The customer code comes first, because the tax code is checked against the record found with
    // it.
    type('Codice cliente', '1');
    type('Nome', 'Anna');
    type('Cognome', 'Serra');
    type('Codice fiscale', ANNA);
    page.querySelector<HTMLElement>('[type=checkbox]')?.click();
    return {
      page,
      type,
      send: async () => {
        page.querySelector<HTMLElement>('[type=submit]')?.click();
        // The click may return before the checks have finished, so this waits for a request or a
        // dialog. The counts run from the start of the test: after a first call, a second send
        // would no longer wait here.
        await vi.waitFor(() => expect(save.mock.calls.length + openDialog.mock.calls.length).toBeTruthy());
        await fixture.whenStable();
      },
    };
  };

  beforeEach(() => {
    save.mockReset().mockReturnValue(of({ data: { userSaved: true } }));
    openDialog.mockReset();
    loadClient.mockReset().mockResolvedValue(client);
  });

  // The text follows data.userSaved and not the status: a 400 with userSaved counts as saved, and
  // a success with empty data does not. An empty answer or status 0 leaves the outcome unknown.
  it.each([
    ['saved', of({ data: { userSaved: true } }), 'Ti diamo il benvenuto'],
    [
      'saved, with a confirmation mail',
      of({ data: { userSaved: true, notificaValidazioneSent: true } }),
      'una mail',
    ],
    [
      'saved, although the status is 400',
      refusal(400, { data: { userSaved: true } }),
      'Ti diamo il benvenuto',
    ],
    ['not saved', of({ data: {} }), 'La registrazione non è andata a buon fine'],
    ['sent, with an empty answer', of(null), 'Non sappiamo se la registrazione è andata a buon fine'],
    ['refused', refusal(400, { errors: { other: true } }), 'La registrazione non è andata a buon fine'],
    ['sent, without an answer', refusal(0, null), 'Non sappiamo se la registrazione è andata a buon fine'],
  ])('tells the customer about a sign-up that was %s', async (_, answer, text) => {
    save.mockReturnValue(answer);
    // Without the provider module, this setting leaves the credentials visible but optional, so
    // the fields that open fills in are enough.
    const { page, send } = await open({ config: { zelOAuthLoginOnly: true }, moduli: {} });
    await send();
    expect(page.textContent).toContain(text);
  });

  it.each([
    ['with a link to the address that the page sets', '/area-clienti', ['/area-clienti']],
    ['without a link when the page sets none', undefined, []],
  ])('welcomes a new user %s', async (_, continueLink, addresses) => {
    const { page, send } = await open({ config: { zelOAuthLoginOnly: true }, moduli: {} }, { continueLink });
    await send();
    // getAttribute returns the address as it was set, whereas the href property would return the
    // absolute one.
    expect([...page.querySelectorAll('a')].map((link) => link.getAttribute('href'))).toEqual(addresses);
  });

  it('sends one request when the customer submits twice', async () => {
    // The open Subject keeps the first request pending while the form is submitted again.
    const answer = new Subject();
    save.mockReturnValue(answer);
    const { page, send } = await open({ config: { zelOAuthLoginOnly: true }, moduli: {} });
    await send();
    page.querySelector('form')?.dispatchEvent(new Event('submit'));
    answer.next({ data: { userSaved: true } });
    expect(save).toHaveBeenCalledTimes(1);
  });

  it('asks for another code when the server does not accept the first', async () => {
    const closed = [new Subject(), new Subject()];
    // Each dialog gets its own subject, so the test decides when it closes and with which result.
    closed.forEach((dialog) => openDialog.mockReturnValueOnce({ afterClosed: () => dialog }));
    save.mockReturnValueOnce(refusal(400, { errors: { invalidOtp: true } }));
    const { type, send } = await open({ ...SMS, config: { ...SMS.config, zelOAuthLoginOnly: true } });
    type('Cellulare', '333 1234567');
    await send();
    // The second argument of the dialog's open method holds the data. The number gets its prefix
    // and loses its space, and the customer code is the typed text '1', not the numeric id 1 of
    // the record.
    expect(openDialog.mock.calls[0][1].data).toMatchObject({
      phoneNumber: '+393331234567',
      signUp: { idAnagrafica: '1' },
      validationType: 'OtpSignUp',
    });
    expect(save).not.toHaveBeenCalled();
    // The stubs answer synchronously: save runs, is refused for its code and opens the second
    // dialog before this call returns.
    closed[0].next(ValidazioneOtpDialogResult.Verified);
    expect(openDialog).toHaveBeenCalledTimes(2);
    // A canceled dialog leads to no further request, so the count stays at one.
    closed[1].next(ValidazioneOtpDialogResult.Canceled);
    expect(save).toHaveBeenCalledTimes(1);
  });

  it('fills in the data of the identity provider', async () => {
    const { page, send } = await open(PROVIDER);
    expect(page.textContent).not.toContain('Credenziali');
    expect(page.textContent).toContain('effettua il logout');
    await send();
    expect(save.mock.calls[0][0]).toMatchObject({
      nome: 'Anna',
      // Sent although the page hides the field.
      email: 'anna@example.it',
      username: null,
      password: null,
      oAuthIdentity: { oAuthConfigId: 7, sub: 'a-1' },
      isEmailFromOAuth: true,
      oAuthAccessToken: 'token',
    });
  });

  it('keeps what the customer has typed when the data of the identity provider come late', async () => {
    // The client stays pending until this emits, so the customer types before the provider's data
    // arrive.
    const loaded = new Subject();
    loadClient.mockReturnValue(firstValueFrom(loaded));
    const shown = { visible: true };
    const { type, send } = await open(PROVIDER, {
      fieldsConfig: { user_email: shown, user_confermaemail: shown },
    });
    type('Nome', 'ANNA');
    type('Email', 'am@example.it');
    type('Conferma email', 'am@example.it');
    loaded.next(client);
    await send();
    // The typed address differs from the provider's, so both the address and the flag must follow
    // the customer.
    expect(save.mock.calls[0][0]).toMatchObject({
      nome: 'ANNA',
      email: 'am@example.it',
      isEmailFromOAuth: false,
    });
  });

  it('does not send the mail address of the provider after the customer has emptied the field', async () => {
    const loaded = new Subject();
    loadClient.mockReturnValue(firstValueFrom(loaded));
    const { type, send } = await open(PROVIDER, { fieldsConfig: { user_email: { visible: true } } });
    type('Email', 'am@example.it');
    loaded.next(client);
    // Lets the pending promises run, so that the provider's data are handled while the typed
    // address is still in the field.
    await new Promise((resolve) => setTimeout(resolve));
    type('Email', '');
    await send();
    expect(save.mock.calls[0][0]).not.toMatchObject({ email: 'anna@example.it' });
  });

  it('sends nothing without the identity of the provider, and loads its script again at the next try', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    // The first failure is used up when the page opens and the second by the submit. The third
    // call gets the client from beforeEach.
    loadClient.mockRejectedValueOnce('offline').mockRejectedValueOnce('offline');
    const { page, send } = await open(PROVIDER);
    // The helper send can't be used here, because it waits for a request or a dialog and neither
    // comes.
    page.querySelector<HTMLElement>('[type=submit]')?.click();
    await vi.waitFor(() => expect(page.textContent).toContain('La registrazione non è andata a buon fine'));
    expect(save).not.toHaveBeenCalled();
    page.querySelector('button')?.click();
    await vi.waitFor(() => expect(page.querySelector('form')).not.toBeNull());
    await send();
    expect(save.mock.calls[0][0]).toMatchObject({ oAuthIdentity: { sub: 'a-1' }, oAuthAccessToken: 'token' });
  });
});
