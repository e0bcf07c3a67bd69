/*
 * Checks the start-up work of the root module against a test session with a given address. Each
 * test creates the module through `open`, then calls one of its public methods or dispatches
 * actions, and looks at the dispatched actions, the store, the cookie or the rendered text. The
 * order within a test matters, because the module copies the address when it is created but reads
 * the session only when a method runs.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, input, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LoginSuccess, Logout } from '@vesk-common/auth/store/auth.actions';
import { SessionTestBed, sessionOf } from '@vesk-common/auth/testing/session-test-bed';
import { LoginOAuthWithConfigId, TryOAuthLogin } from '@vesk-common/oauth/store/oauth.actions';
import { CookieService } from '@vesk-common/storage/cookie.service';
import { UseBanche } from './banche/store/banche.actions';
import { UseContatto } from './contatto/store/contatti.actions';
import { UseCreditcard } from './creditcard/store/creditcard.actions';
import { UseDichiarazioneiva } from './dichiarazione-iva/store/dichiarazione.actions';
import { UseFattura } from './fatturazione/store/fatture.actions';
import { UseFornitura } from './fornitura/store/fornitura.actions';
import { getFornitura } from './front-store-state';
import { UseReclamo } from './requests/store/ticketing.actions';
import { VeskFrontModuleRoot } from './vesk-front-root.module';

/**
 * The address goes to the test bed before the module is injected, because the module reads it in
 * its field initialisers.
 */
const open = (hash = '', search = '') => {
  const bed = new SessionTestBed({ imports: [VeskFrontModuleRoot], address: { hash, search } });
  return { bed, front: TestBed.inject(VeskFrontModuleRoot) };
};

/**
 * The projected text sits in an `ng-template`. Angular creates projected nodes once, so each
 * change of `isBusy` takes the same nodes out of the page or puts them back.
 */
@Component({
  selector: 'vesk-busy-button',
  imports: [NgTemplateOutlet],
  template: `
    <ng-template #busy>Attendi</ng-template>
    <ng-template #idle><ng-content /></ng-template>
    <button type="button"><ng-container [ngTemplateOutlet]="isBusy() ? busy : idle" /></button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class BusyButton {
  readonly isBusy = input(false);
}

@Component({
  imports: [BusyButton],
  template: '<vesk-busy-button [isBusy]="isBusy()">Salva</vesk-busy-button>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class EmbeddingPage {
  readonly isBusy = signal(false);
}

describe('the root module', () => {
  // The last column is the second part of `state`. In the first row the hash is exactly `#_=_`, so
  // the query counts, and `abc%3B7` decodes to `abc;7`, which gives 7. In the second row the hash
  // wins over the 8 of the query, and its third part is ignored. In the last row the hash has no
  // `state`, but it still hides the 7 of the query, so nothing is dispatched.
  it.each([
    ['the query', '#_=_', '?code=1&state=abc%3B7', '7'],
    ['the hash', '#code=1&state=abc;7;x', '?state=abc;8', '7'],
    ['a state without a provider', '', '?state=abc', undefined],
    ['a hash without a state', '#vskdo=WzFd', '?state=abc;7', undefined],
  ])('reads the identity provider of a sign-in from %s', (_where, hash, search, id) => {
    const { bed, front } = open(hash, search);
    front.tryOAuthLogin();
    expect(bed.dispatched).toEqual(id ? [new TryOAuthLogin(id)] : []);
  });

  it('executes the actions of the link, although the address has changed', () => {
    const fornitura = { idSede: 42 };
    const actions = [{ fornitura, mode: 'local', type: '[Fornitura] Use' }];
    const { bed, front } = open(`#vskdo=${btoa(JSON.stringify(actions))}`);
    // With the live hash emptied, the actions can come only from the copy that the module made at
    // its creation.
    bed.page.hash = '';
    front.executeInjectedUrlActions();
    expect(bed.store.selectSignal(getFornitura)().local).toEqual(fornitura);
  });

  it.each([true, false])(
    'ignores a link to an identity provider if a user is signed in (%s)',
    (isSignedIn) => {
      const action = new LoginOAuthWithConfigId(7);
      const { bed, front } = open(`#vskdo=${btoa(JSON.stringify([action]))}`);
      const { userInfo, anagrafiche } = sessionOf('0', [1]);
      // The sign-in must come before the link is executed, because the user is read at that
      // moment.
      if (isSignedIn) {
        bed.dispatch(new LoginSuccess(userInfo, anagrafiche));
      }
      front.executeInjectedUrlActions();
      expect(bed.dispatchedTypes.includes('login with config id')).toBe(!isSignedIn);
    },
  );

  it('keeps a text that is shown in turns with another one', async () => {
    // The module is created first, so that its constructor has run before the page renders.
    open();
    const page = TestBed.createComponent(EmbeddingPage);
    // The text has to come back twice after its removal, so a text that survives only the first
    // change fails here. The timeout lets one more task run before the text is read.
    for (const isBusy of [false, true, false, true, false]) {
      page.componentInstance.isBusy.set(isBusy);
      await page.whenStable();
      await new Promise((resolve) => setTimeout(resolve));
      expect(page.nativeElement.textContent.trim()).toBe(isBusy ? 'Attendi' : 'Salva');
    }
  });

  it('clears all selections after a sign-out', () => {
    const { bed } = open();
    // This selects the whole store, so a change left behind in any slice makes the comparison
    // fail.
    const state = bed.store.selectSignal((all: object) => all);
    const untouched = state();
    const selections = [
      new UseFornitura({ idSede: 1 }, 'global'),
      new UseBanche(1),
      new UseCreditcard(1),
      new UseFattura(1),
      new UseContatto(1, 'user'),
      new UseReclamo(1, 'local'),
      new UseDichiarazioneiva({ iddichiarazione: 1 }, 'local'),
    ];
    for (const selection of selections) {
      bed.dispatch(selection);
      // Without this check, a selection that changes nothing would also pass the comparison after
      // the sign-out. The second argument names the selection in the failure message.
      expect(state(), selection.type).not.toEqual(untouched);
      bed.dispatch(new Logout(false, true));
      expect(state(), selection.type).toEqual(untouched);
    }
  });

  it('keeps the tags in a cookie for the sites that read it', () => {
    const { bed, front } = open();
    const cookie = () => TestBed.inject(CookieService).get('wordpress_logged_in_zel');
    const { userInfo, anagrafiche } = sessionOf('10', [1, '1']);
    // Any name but `wp` returns before the subscription, so the sign-in below writes no cookie.
    front.initEnvironment('other');
    bed.dispatch(new LoginSuccess(userInfo, anagrafiche));
    expect(cookie()).toBeUndefined();
    // The sign-in is already over, but the store emits its current value on subscription, so the
    // cookie appears without another action.
    front.initEnvironment('wp');
    expect(cookie()).toBe('00000011');
    // The subscription is still open, and a session without records removes the cookie again.
    bed.dispatch(new LoginSuccess(userInfo, []));
    expect(cookie()).toBeUndefined();
  });
});
