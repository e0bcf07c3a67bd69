/*
 * Tests the plain sign-in form and the login dialog with the real reducers and a fake HTTP
 * backend. A test opens one of them with `open()`, presses buttons by their label or dispatches
 * actions, and then reads the page. The outcome of a sign-in is simulated by dispatching
 * `LoginFailure` or `LoginSuccess`, while requests for mails and providers are answered through
 * `HttpTestingController`. The helpers read the shared `fixture` and `page`, so a test that goes
 * on with a second component must reassign them.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { Type } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Store, StoreModule } from '@ngrx/store';
import { StateStoreModule } from '@dalo/store/store-class';
import {
  DropLinkLogin,
  Login,
  LoginFailure,
  LoginSuccess,
  SharedLogin,
} from '@vesk-common/auth/store/auth.actions';
import { LoginErrors, UserInfo } from '@vesk-common/auth/auth.models';
import { AuthStore } from '@vesk-common/auth/store/auth.store';
import { LoadConfigSuccess } from '@vesk-common/config/store/config.actions';
import { ConfigStore, STORE_CONFIG } from '@vesk-common/config/store/config.store';
import { LoadModuliSuccess } from '@vesk-common/moduli/store/moduli.actions';
import { ModuliStore, STORE_MODULI } from '@vesk-common/moduli/store/moduli.store';
import { LoginOAuthEnd, LoginOAuthFail } from '@vesk-common/oauth/store/oauth.actions';
import { OAuthStore } from '@vesk-common/oauth/store/oauth.store';
import { LazyDialog } from '@vesk-common/lazy/lazy-dialog.service';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { FK_AuthFeature, FK_OAuthFeature } from '@vesk-common/auth/session-selectors';
import { LastLoginTry } from '../../services/last-login-try.service';
import { LoginModalComponent } from './login-modal.component';
import { LoginComponent } from './login.component';

describe('sign-in', () => {
  let fixture: ComponentFixture<LoginComponent>;
  let page: HTMLElement;

  // `providers` turns on the module for identity providers, and `providersOnly` is the retailer's
  // setting that forbids passwords. The two are independent, so tests can combine them freely.
  async function open(
    widget: Type<LoginComponent>,
    providers = false,
    providersOnly = false,
    isMobileApp = true,
  ): Promise<void> {
    TestBed.configureTestingModule({
      imports: [
        widget,
        StoreModule.forRoot({}),
        StateStoreModule.forFeature(FK_AuthFeature, AuthStore),
        StateStoreModule.forFeature(FK_OAuthFeature, OAuthStore),
        StateStoreModule.forFeature(STORE_CONFIG, ConfigStore),
        StateStoreModule.forFeature(STORE_MODULI, ModuliStore),
      ],
      providers: [...provideMockServer(isMobileApp), provideRouter([])],
    });
    await TestBed.compileComponents();
    const store = TestBed.inject(Store);
    // The settings go into the store before the component is created, so that its first rendering
    // already follows them.
    store.dispatch(new LoadConfigSuccess({ zelOAuthLoginOnly: providersOnly }));
    store.dispatch(new LoadModuliSuccess({ 'fen-hvx-x-063': providers }));
    fixture = TestBed.createComponent(widget);
    page = fixture.nativeElement;
    await fixture.whenStable();
  }

  // A label that matches no button presses nothing and raises no error, so a mistake shows up only
  // at a later expectation.
  async function press(label: string): Promise<void> {
    button(label)?.click();
    await fixture.whenStable();
  }

  // Compares the whole trimmed text, so a button has to be looked up by the label it has at that
  // moment. If there is none, `button(...)?.ariaDisabled` is undefined, and both `toBe('true')`
  // and `toBeNull()` fail.
  const button = (label: string) =>
    [...page.querySelectorAll('button')].find(({ textContent }) => textContent?.trim() === label);

  // Called without errors, it stands for a refusal that gives no reason.
  const refuse = async (errors?: LoginErrors) => {
    TestBed.inject(Store).dispatch(new LoginFailure(errors));
    await fixture.whenStable();
  };

  const credentials = { username: 'paolo', password: 'segreta' };
  // Goes past the form: its fields stay empty, and the credentials reach the components only
  // through the `Login` action.
  const attempt = () =>
    TestBed.inject(Store).dispatch(new Login(credentials.username, credentials.password, '1'));

  // `expectOne` fails on no match and on several, so each call also proves that exactly one mail
  // request is open. It takes that request off the list, so the next call finds only a newer one.
  const mailCall = () =>
    TestBed.inject(HttpTestingController).expectOne(({ url }) =>
      url.endsWith('user/resend-confirmation-email'),
    );

  it.each([true, false])('allows a new sign-in after any refusal (phone app: %s)', async (isMobileApp) => {
    await open(LoginModalComponent, false, false, isMobileApp);
    fixture.componentInstance.loginForm.setValue({ username: 'maria', password: 'segreta' });

    await press('ACCEDI');
    expect(button('…STO VERIFICANDO')?.ariaDisabled).toBe('true');
    // The steps after a refusal end with another sign-in, which must send the same credentials.
    expect([...page.querySelectorAll('input')].map(({ readOnly }) => readOnly)).toEqual([true, true]);
    await refuse({ credential: { ammCondNotVerified: true } });
    expect(page.textContent).toContain('Attivazione in corso');

    // One refusal arrives on another screen, and one has no reason.
    await refuse({ invalidCredential: true });
    await press('Chiudi');
    await press('ACCEDI');
    // This refusal has no errors at all, and the dialog must still show the general text and
    // unlock its button.
    await refuse();
    expect(page.textContent).toContain('Si è verificato un errore inaspettato.');
    expect(button('ACCEDI')?.ariaDisabled).toBeNull();
  });

  it.each([LoginComponent, LoginModalComponent])(
    'removes the space that phones add to a user name, but keeps spaces of a password: %o',
    async (widget) => {
      await open(widget);
      // The spy still calls the real method, so the sign-in goes through the store as usual.
      const dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
      fixture.componentInstance.loginForm.setValue({ username: 'maria ', password: ' segreta ' });
      await press('ACCEDI');
      expect(dispatch).toHaveBeenCalledWith(
        expect.objectContaining({ type: Login.type, username: 'maria', password: ' segreta ' }),
      );
    },
  );

  it('the login dialog shows an earlier refusal once', async () => {
    await open(LoginModalComponent);
    // No form exists when the refusal arrives, so a dialog can learn of it only from the state in
    // the store.
    fixture.destroy();
    TestBed.inject(Store).dispatch(new LoginFailure({ credential: { userNotActive: true } }));
    for (const shown of [true, false]) {
      fixture = TestBed.createComponent(LoginModalComponent);
      page = fixture.nativeElement;
      await fixture.whenStable();
      expect(page.textContent?.includes("L'utente non è attivo.")).toBe(shown);
      // Destroying the dialog dispatches `LoginClearErrors`, which is why the second round of the
      // loop must not find the text.
      fixture.destroy();
    }
  });

  it('the login dialog shows a wrong password from the plain form', async () => {
    await open(LoginComponent);
    // The promise never settles, so the plain form stays in charge as it does while the script
    // loads. The dialog is then created by hand.
    vi.spyOn(TestBed.inject(LazyDialog), 'open').mockReturnValue(new Promise(() => {}));
    attempt();
    await refuse({ invalidCredential: true });
    fixture = TestBed.createComponent(LoginModalComponent);
    page = fixture.nativeElement;
    await fixture.whenStable();
    expect(page.textContent).toContain('La combinazione username/password non è valida.');
  });

  it('the plain form shows no refusal while its login dialog is open', async () => {
    await open(LoginComponent);
    // Has only the method that the link calls. `componentRef` is missing, so the step that passes
    // the tags is skipped.
    const dialog = { componentInstance: { toForgotCredentialsFormState: vi.fn() } };
    const opened = vi.spyOn(TestBed.inject(LazyDialog), 'open').mockResolvedValue(dialog as never);
    await press('Hai dimenticato le tue credenziali?');
    // The link has already put the plain form in charge, so this refusal must not add a call, and
    // the count stays at 1.
    await refuse({ invalidCredential: true });
    expect(opened).toHaveBeenCalledTimes(1);

    // Once a dialog has been created and destroyed, the plain form must answer refusals again,
    // which raises the count to 2.
    TestBed.createComponent(LoginModalComponent).destroy();
    await refuse({ invalidCredential: true });
    expect(opened).toHaveBeenCalledTimes(2);
  });

  it('two plain forms open one login dialog for a refusal, also if another follows before it has loaded', async () => {
    await open(LoginComponent);
    TestBed.createComponent(LoginComponent);
    // Stays pending like a script that is still loading. The first form takes charge before that,
    // so neither the second form nor the second refusal adds a call.
    const opened = vi.spyOn(TestBed.inject(LazyDialog), 'open').mockReturnValue(new Promise(() => {}));
    attempt();
    await refuse({ credential: { phoneNotVerified: '333' } });
    await refuse({ credential: { phoneNotVerified: '333' } });
    expect(opened).toHaveBeenCalledTimes(1);
  });

  it('one of several forms sends the verification mail after a refusal', async () => {
    await open(LoginComponent);
    // With the plain form there are now three listeners. If both dialogs sent the mail,
    // `mailCall()` would find two requests and fail.
    TestBed.createComponent(LoginModalComponent);
    TestBed.createComponent(LoginModalComponent);
    const opened = vi.spyOn(TestBed.inject(LazyDialog), 'open');
    attempt();
    await refuse({ credential: { mailNotVerified: true } });
    mailCall();
    expect(opened).not.toHaveBeenCalled();
  });

  it('sends a verification mail for the credentials of another form', async () => {
    await open(LoginModalComponent);
    attempt();
    await refuse({ credential: { mailNotVerified: true } });
    // The first request after a refusal names no address and is not forced; it carries the
    // credentials of the refused sign-in.
    expect(mailCall().request.body).toEqual({ email: null, invioForzato: false, ...credentials });
    // Nothing was typed into this dialog, so its form must have taken over the credentials from
    // the `Login` action.
    expect(fixture.componentInstance.user).toEqual(credentials);
  });

  it('a login dialog that is created during a sign-in is locked, and continues after the refusal', async () => {
    await open(LoginModalComponent);
    fixture.componentInstance.loginForm.setValue(credentials);
    await press('ACCEDI');
    // This also dispatches `LoginClearErrors`, which must not end the pending sign-in: the next
    // dialog has to start locked.
    fixture.destroy();
    fixture = TestBed.createComponent(LoginModalComponent);
    page = fixture.nativeElement;
    await fixture.whenStable();
    expect(button('…STO VERIFICANDO')?.ariaDisabled).toBe('true');

    await refuse({ credential: { mailNotVerified: true } });
    // The second dialog never saw the `Login` action, so the credentials must come from the shared
    // `LastLoginTry`.
    expect(mailCall().request.body).toMatchObject(credentials);
  });

  it('is unlocked when the customer declines a link to another account, and stays locked after a sign-in', async () => {
    await open(LoginModalComponent);
    const store = TestBed.inject(Store);
    store.dispatch(new SharedLogin('token'));
    await fixture.whenStable();
    expect(button('…STO VERIFICANDO')?.ariaDisabled).toBe('true');
    store.dispatch(new DropLinkLogin());
    await fixture.whenStable();
    expect(button('ACCEDI')?.ariaDisabled).toBeNull();
    // After a success the button must stay locked, so that no second sign-in can start from a
    // dialog that is still open.
    store.dispatch(new LoginSuccess({ username: 'paolo' } as UserInfo, []));
    await fixture.whenStable();
    expect(button('…STO VERIFICANDO')?.ariaDisabled).toBe('true');
  });

  // No `Login` comes before these refusals, so no password is known. Reasons that otherwise lead
  // to a next step can then only be told.
  it.each([
    [{ credential: { mailNotVerified: true } }, 'La tua email non è ancora verificata.'],
    [{ credential: { phoneNotVerified: '333' } }, 'Il tuo numero di cellulare non è ancora verificato.'],
    [{ credential: { otpRequiredPhoneNumberIsEmpty: true } }, 'Al tuo account manca un numero di cellulare.'],
    [{ credential: { passwordExpired: true } }, 'La tua password è scaduta.'],
    [{ incompleteCredential: true }, 'Si è verificato un errore inaspettato.'],
  ])(
    'shows the reason for the refusal of a sign-in without a password, and sends nothing (%#)',
    async (errors, reason) => {
      await open(LoginModalComponent);
      await refuse(errors);
      expect(page.textContent).toContain(reason);
      expect(button('ACCEDI')?.ariaDisabled).toBeNull();
      // Fails if a request is still open, which proves that no mail was requested.
      TestBed.inject(HttpTestingController).verify();
    },
  );

  it('confirms a verification mail only when the server has sent one', async () => {
    await open(LoginModalComponent);
    attempt();
    const refused = { status: 400, statusText: 'Refused' };
    await refuse({ credential: { mailNotVerified: true } });
    // The server asks for an address, so the dialog must show a mail field, which the next lines
    // fill in.
    mailCall().flush({ errors: { emailRequired: true } }, refused);
    await fixture.whenStable();
    const address = page.querySelector<HTMLInputElement>('input[type=email]');
    address!.value = 'elena@example.it';
    // Setting `value` from a script fires no event, and without one the Angular form would not
    // notice the address.
    address!.dispatchEvent(new Event('input'));
    await press('CONTINUA');
    mailCall().flush({ errors: { numberOfRequestExceed: true } }, refused);
    await fixture.whenStable();
    await press('ANNULLA');
    expect(button('ACCEDI')).toBeDefined();

    await refuse({ credential: { mailNotVerified: true } });
    // The status is a success, but the reply has no `data`. It must not count as a mail that was
    // sent.
    mailCall().flush({});
    await fixture.whenStable();
    expect(page.textContent).toContain('Si è verificato un errore inaspettato.');
    expect(page.textContent).not.toContain('Abbiamo inviato');
  });

  it('waits a minute at most for a verification mail', async () => {
    await open(LoginModalComponent);
    attempt();
    // Fakes only the timers that limit the wait, because the page needs the others.
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    await refuse({ credential: { mailNotVerified: true } });
    expect(button('…STO VERIFICANDO')?.ariaDisabled).toBe('true');
    // The mail request is left unanswered, so only the limit of 60,000 ms, one minute, can unlock
    // the button.
    vi.advanceTimersByTime(60_000);
    // The real timers must be back before the wait for the page, which should not depend on faked
    // ones.
    vi.useRealTimers();
    await fixture.whenStable();
    expect(button('ACCEDI')?.ariaDisabled).toBeNull();
  });

  it('shows only the identity providers when the retailer allows no passwords', async () => {
    await open(LoginModalComponent, true, true);
    const provider = { oAuthConfigId: 1, name: 'SPID', enabled: true };
    TestBed.inject(HttpTestingController)
      .expectOne(({ url }) => url.endsWith('oauth/configurations'))
      .flush([provider, { oAuthConfigId: 2, name: 'CIE', enabled: false }]);
    await fixture.whenStable();
    expect(page.querySelector('input')).toBeNull();
    // One button means that the disabled provider is left out and that there is no button for a
    // password sign-in either.
    expect([...page.querySelectorAll('button')]).toHaveLength(1);

    await press('Continua con SPID');
    expect(button('Accesso in corso...')?.disabled).toBe(true);
    // The failure reaches the button through the store alone; the list of providers is not loaded
    // again.
    TestBed.inject(Store).dispatch(new LoginOAuthFail());
    await fixture.whenStable();
    expect(button('Continua con SPID')?.disabled).toBe(false);
  });

  it('sends the refused credentials in its next steps, also after a sign-in with a provider was broken off', async () => {
    await open(LoginModalComponent, true);
    TestBed.inject(HttpTestingController)
      .expectOne(({ url }) => url.endsWith('oauth/configurations'))
      .flush([{ oAuthConfigId: 1, name: 'SPID', enabled: true }]);
    attempt();
    await refuse({ credential: { mailNotVerified: true } });
    // This reply names the address the mail went to, and with it the dialog offers to send the
    // mail again.
    mailCall().flush({ data: { email: 'paolo@example.it' } });
    await fixture.whenStable();
    await press('Continua con SPID');
    // The sign-in with a provider ends without a result. It must not replace or empty the
    // credentials that were refused before.
    TestBed.inject(Store).dispatch(new LoginOAuthEnd());
    await fixture.whenStable();
    await press('Reinvia email');
    await press('CONTINUA');
    expect(mailCall().request.body).toMatchObject(credentials);
  });

  it('shows the form when the module for identity providers is off', async () => {
    // Passwords are forbidden here, but the module is off. The form must win, or the customer
    // would have no way to sign in.
    await open(LoginModalComponent, false, true);
    expect(button('ACCEDI')).toBeDefined();
  });

  it('the plain form is locked during a sign-in, and shows a refusal in a dialog', async () => {
    await open(LoginComponent);
    fixture.componentInstance.loginForm.setValue({ username: 'maria', password: 'segreta' });
    await press('ACCEDI');
    expect(page.querySelector('input')?.readOnly).toBe(true);
    await refuse({ invalidCredential: true });
    expect(page.querySelector('input')?.readOnly).toBe(false);
    // The notice is loaded on demand and appears outside `page`, so this polls the text of the
    // whole document.
    const told = (text: string) => vi.waitFor(() => expect(document.body.textContent).toContain(text));
    await told("L'username e la password non sono validi.");
    await refuse({ apiNotReachable: true });
    await told('Si è verificato un errore inaspettato.');
    await refuse({ credential: { userNotActive: true } });
    await told("L'utente non è attivo.");
    // A sign-in through a provider has no password.
    TestBed.inject(LastLoginTry).credentials.set({ username: '', password: '' });
    // An expired password normally has a next step in the login dialog. With the password emptied
    // above, the notice must tell the reason instead.
    await refuse({ credential: { passwordExpired: true } });
    await told('La tua password è scaduta.');
  });
});
