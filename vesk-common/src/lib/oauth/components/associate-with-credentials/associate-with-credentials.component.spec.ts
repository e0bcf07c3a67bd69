/*
 * Follows the dialog from its submit button to a refused sign-in, with a stubbed provider client
 * and server answers given by hand. The refusal comes after the dialog has closed and its
 * component is destroyed, and the customer must still see the reason.
 */
import { TestBed } from '@angular/core/testing';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { QorFlagMessage } from '@qor/feedback/flag-message';
import { SessionTestBed } from '@vesk-common/auth/testing/session-test-bed';
import { OAuthClient } from '../../providers/oauth-client.service';
import { AssociateWithCredentialsComponent } from './associate-with-credentials.component';

it('tells on a web page why the sign-in of the linked account was refused', async () => {
  const warning = vi.spyOn(QorFlagMessage.prototype, 'warning').mockReturnValue();
  const close = vi.fn();
  const client = { get: async () => ({ getAccessToken: () => 'of the provider' }), forget: vi.fn() };
  const bed = new SessionTestBed({
    isMobileApp: false,
    providers: [
      { provide: OAuthClient, useValue: client },
      { provide: MatDialogRef, useValue: { close } },
      { provide: MAT_DIALOG_DATA, useValue: { oAuthConfigId: 7, email: 'maria@example.it' } },
    ],
  });
  const fixture = TestBed.createComponent(AssociateWithCredentialsComponent);
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  page.querySelector<HTMLElement>('[type=submit]')?.click();
  // The dialog awaits the client's promise before it calls the server, so the request isn't there
  // right after the click.
  await vi.waitFor(() => bed.answer('oauth/associate-with-credentials', null));
  expect(close).toHaveBeenCalledOnce();
  // From here on, a subscription tied to the component's life would miss the refusal.
  fixture.destroy();
  bed.refuse('login', 400, { credential: { userNotActive: true } });
  await vi.waitFor(() =>
    expect(warning.mock.calls).toEqual([
      ['Errore in fase di autenticazione OAuth', expect.anything(), "L'utente non è attivo."],
    ]),
  );
});
