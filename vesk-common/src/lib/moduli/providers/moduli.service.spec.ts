/*
 * Runs `ModuliService` with the real store, effect and state class, and mocks just the server. A
 * subscription dispatches the load, the effect sends the request, `reply` answers it, and the new
 * state reaches the subscribers. Tests must therefore subscribe before they reply. `setUp` comes
 * first in each test, because the phone app flag has to be known when the providers are made.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { EffectsModule } from '@ngrx/effects';
import { StoreModule } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { StateStoreModule } from '@dalo/store/store-class';
import { provideMockServer } from '@vesk-common/testing/mock-server';
import { $api } from '@vesk-common-root/api';
import { ModuliEffects } from '../store/moduli.effects';
import { ModuliStore, STORE_MODULI } from '../store/moduli.store';
import { ModuliService } from './moduli.service';

describe('the feature modules', () => {
  const SMALL_SCREENS = 'fen-hvx-x-049';
  let server: HttpTestingController;

  const setUp = (isMobileApp = false) => {
    TestBed.configureTestingModule({
      imports: [
        StoreModule.forRoot({}),
        StateStoreModule.forFeature(STORE_MODULI, ModuliStore),
        EffectsModule.forRoot([ModuliEffects]),
      ],
      providers: [...provideMockServer(isMobileApp)],
    });
    server = TestBed.inject(HttpTestingController);
  };
  // Stays subscribed and records all answers, so a test also sees later changes and unwanted
  // repeats.
  const answersFor = (code?: string) => {
    const answers: boolean[] = [];
    TestBed.inject(ModuliService)
      .hasModulo(code)
      .subscribe((on) => answers.push(on));
    return answers;
  };
  // `expectOne` throws unless exactly one request is pending, so it also proves that several
  // subscribers share one load.
  const reply = (data: unknown) => server.expectOne($api`config/moduli`).flush({ data });

  it('are loaded once; a code counts in any letter case, and is off unless the server says on', () => {
    setUp();
    // The first code is in capitals but the server's key is not. The third is missing from the
    // reply, and the last is undefined; both count as off.
    const answers = ['FEN-HVX-X-014', 'fen-hva-x-003', 'fen-x-06', undefined].map(answersFor);
    reply({ 'fen-hvx-x-014': true, 'fen-hva-x-003': false });
    expect(answers).toEqual([[true], [false], [false], [false]]);
  });

  it('are off after a failed load, and loaded again with the next subscription', () => {
    setUp();
    const answers = answersFor('fen-x-06');
    // An answer without data counts as a failed load.
    reply(null);
    expect(answers).toEqual([false]);

    const later = answersFor('fen-x-06');
    reply({ 'fen-x-06': true });
    // The first subscriber is still listening, so the second load changes its answer from false to
    // true.
    expect([answers, later]).toEqual([[false, true], [true]]);
  });

  it('are not taken for off by `isOn` after a failed load', async () => {
    setUp();
    // The failed load comes first, so the second round also shows that `isOn` loads again
    // afterwards.
    for (const [data, expected] of [
      [null, undefined],
      [{ 'fen-hvx-g-051': true }, true],
    ]) {
      // `firstValueFrom` subscribes at once, which sends the request before `reply` looks for it.
      const answer = firstValueFrom(TestBed.inject(ModuliService).isOn('fen-hvx-g-051'));
      reply(data);
      // The expected error becomes undefined, which can't be confused with an answer of false.
      expect(await answer.catch(() => undefined)).toBe(expected);
    }
  });

  it.each([true, false])(
    'have the styles for small screens always on in the phone app (phone app: %s)',
    (phone) => {
      setUp(phone);
      const answers = answersFor(SMALL_SCREENS);
      // The server says off in both cases, so a true answer can come only from the app's own
      // default.
      reply({ [SMALL_SCREENS]: false });
      expect(answers).toEqual([phone]);
    },
  );
});
