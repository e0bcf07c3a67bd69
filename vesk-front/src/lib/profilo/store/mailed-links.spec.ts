import { HttpTestingController } from '@angular/common/http/testing';
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Action } from '@ngrx/store';
import { NEVER } from 'rxjs';
import { LoginSuccess } from '@vesk-common/auth/store/auth.actions';
import { SessionTestBed, sessionOf, tokens } from '@vesk-common/auth/testing/session-test-bed';
import { LazyDialog } from '@vesk-common/lazy/lazy-dialog.service';
import { VeskFrontModuleRoot } from '@vesk-front/vesk-front-root.module';

const MAIL = '[MailValidate] Check Token';
const ADMINISTRATOR = '[MailValidate] Check Token Amministratore Condominio';
const PASSWORD = '[PasswordRecovery] Check Token';

const FAILED = 'LinkNonValidoModalComponent';

/** Starts the app. `opened` lists the name and the data of each dialog. */
function start() {
  const opened: [string, unknown][] = [];
  const open = async (load: () => Promise<Type<unknown>>, { data }: { data?: unknown }) => {
    const entry: [string, unknown] = ['', data];
    opened.push(entry);
    entry[0] = (await load()).name.replace(/^_/, '');
    return { beforeClosed: () => NEVER };
  };
  const bed = new SessionTestBed({
    imports: [VeskFrontModuleRoot],
    providers: [{ provide: LazyDialog, useValue: { open } }],
  });
  TestBed.inject(VeskFrontModuleRoot);
  const slice = () =>
    bed.store.selectSignal((state) => (state as Record<string, unknown>)['validazioneMail'])();
  return { bed, opened, slice };
}

/** The action in a mailed link. */
const link = (type: string, token = 'abc') => ({ type, token, systemUserId: 7 }) as Action;

const refusal = (status: number) => expect.objectContaining({ status });

describe('a mailed link', () => {
  it.each([
    [MAIL, 'user/confirmation', { type: 'E-mail' }, 'MailConfermataModalComponent'],
    [
      ADMINISTRATOR,
      'user/confirmation',
      { type: 'ValidazioneAmmCondominio' },
      'MailConfermataModalComponent',
    ],
    [PASSWORD, 'user/recovery-password/check-token', {}, 'InserimentoNuovaPasswordModalComponent'],
  ])(
    '%s is checked after failed links, and replaces a check that still runs',
    async (type, path, body, dialog) => {
      const { bed, opened } = start();
      bed.dispatch(link(type, 'used'));
      bed.refuse(path, 400);
      bed.dispatch(link(type, 'unlucky'));
      bed.refuse(path, 503);
      bed.dispatch(link(type, 'older'), link(type));
      const [older, newest] = TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith(path));
      expect(older.cancelled).toBe(true);
      expect(newest.request.body).toEqual({ token: 'abc', fingerprint: expect.any(String), ...body });
      newest.flush({ data: { userEnabled: true } });

      await vi.waitFor(() =>
        expect(opened).toEqual([
          [FAILED, expect.objectContaining({ error: refusal(400), failedAction: link(type, 'used') })],
          [FAILED, expect.objectContaining({ error: refusal(503), failedAction: link(type, 'unlucky') })],
          [
            dialog,
            type === PASSWORD
              ? { token: 'abc' }
              : { userEnabled: true, fingerprint: newest.request.body.fingerprint },
          ],
        ]),
      );
    },
  );

  it('a confirmation without data counts as a failure', async () => {
    const { bed, opened } = start();
    bed.dispatch(link(MAIL));
    bed.answer('user/confirmation', {});
    await vi.waitFor(() => expect(opened).toMatchObject([[FAILED, { failedAction: link(MAIL) }]]));
  });

  it('stores the state of the check of a mail address, and reads the user again after a success', () => {
    const { bed, slice } = start();
    const { userInfo, anagrafiche } = sessionOf('0', [1]);
    bed.dispatch(new LoginSuccess(userInfo, anagrafiche), link(MAIL));
    expect(slice()).toEqual({ loading: true, loaded: false });
    const { data: auth } = tokens('new');
    bed.answer('user/confirmation', { data: { eMailConfirmed: true, alreadyValidated: false, auth } });
    const checked = { loaded: true, loading: false, isValid: true, isReturning: false };
    expect(slice()).toEqual({ ...checked, authTokenResource: auth });
    bed.answer('user/info', { userInfo: { ...userInfo, email: 'new@example.it' }, anagrafiche });
    expect(bed.last).toMatchObject({ userInfo: { email: 'new@example.it' } });

    bed.dispatch(link(ADMINISTRATOR));
    bed.refuse('user/confirmation', 404);
    expect(slice()).toMatchObject(checked);
    bed.dispatch(link(MAIL));
    bed.refuse('user/confirmation', 404);
    expect(slice()).toEqual({ loaded: false, loading: false, isValid: false });
  });
});
