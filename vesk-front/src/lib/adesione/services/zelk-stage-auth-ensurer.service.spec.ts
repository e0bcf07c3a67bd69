/*
 * Runs the service with a real store and the enrollment's reducer but without effects, so the test
 * itself dispatches the outcome of each request. Requests are counted by the `GenerateStageAuth`
 * actions.
 */
import { TestBed } from '@angular/core/testing';
import { Store, provideStore } from '@ngrx/store';
import { createStateReducer } from '@dalo/store/store-class';
import {
  GenerateStageAuth,
  GenerateStageAuthError,
  SetExtraModel,
} from '../stores/adesione-store/adesione.actions';
import { AdesioneStore } from '../stores/adesione-store/adesione.store';
import { ZelkStageAuthEnsurerService } from './zelk-stage-auth-ensurer.service';

it('waiting callers share one request, and only a caller after its failure starts another', () => {
  TestBed.configureTestingModule({
    providers: [provideStore({ adesione: createStateReducer(AdesioneStore) }), ZelkStageAuthEnsurerService],
  });
  const store = TestBed.inject(Store);
  const dispatch = vi.spyOn(store, 'dispatch');
  const requests = () => dispatch.mock.calls.filter(([action]) => action instanceof GenerateStageAuth).length;
  // Returns the array before there is an outcome; later dispatches fill it.
  const wait = () => {
    const results: unknown[] = [];
    TestBed.inject(ZelkStageAuthEnsurerService)
      .ensureStageAuth()
      .subscribe({ next: ({ IdStage }) => results.push(IdStage), error: () => results.push('failed') });
    return results;
  };

  // The first caller starts the request, and the second finds it loading and only waits.
  const [first, second] = [wait(), wait()];
  store.dispatch(new GenerateStageAuthError(null));
  expect([first, second, requests()]).toEqual([['failed'], ['failed'], 1]);

  const third = wait();
  // The stage ends the third caller's wait. The fourth gets it from the store at once, so the
  // count stays at 2.
  store.dispatch(new SetExtraModel({ IdStage: 7, Token: 't' }));
  expect([third, wait(), requests()]).toEqual([[7], [7], 2]);
});
