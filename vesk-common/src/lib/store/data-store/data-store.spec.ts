/*
 * Tests the store of entities with a real NgRx store, in which two entities, 'rates' and 'sites',
 * are registered before each test. Most tests dispatch actions and compare the resulting record or
 * the list of actions that passed through the store. The effect factories are tested apart from
 * it, on a plain stream of actions. The snack bar is a mock, so that reports can be counted.
 */
import { TestBed } from '@angular/core/testing';
import { MatSnackBar } from '@angular/material/snack-bar';
import { EffectsModule } from '@ngrx/effects';
import { Action, ScannedActionsSubject, Store, StoreModule } from '@ngrx/store';
import { Subject, of, throwError } from 'rxjs';
import { StateStoreModule } from '@dalo/store/store-class';
import {
  DataClear,
  DataLoad,
  DataLoadError,
  DataLoadSuccess,
  DataPatchState,
  DataSave,
  DataSaveError,
  DataSaveSuccess,
  DataSetState,
  DataStore,
  DataStoreEffects,
  DataSupportEntities,
  DataSupportEntity,
  ensureEntityLoaded,
  entityLoadEffect,
  entityLoadVeskResponseEffect,
  entitySaveEffect,
} from './index';

describe('the store of entities', () => {
  let store: Store;
  let dispatched: Action[];
  const snackBar = { open: vi.fn() };

  beforeEach(() => {
    TestBed.configureTestingModule({
      imports: [
        StoreModule.forRoot({}),
        EffectsModule.forRoot(),
        StateStoreModule.forFeature('entities', DataStore),
        EffectsModule.forFeature([DataStoreEffects]),
      ],
      providers: [{ provide: MatSnackBar, useValue: snackBar }],
    });
    store = TestBed.inject(Store);
    dispatched = [];
    // Emits an action after the reducers have handled it, and so also records those that the
    // tested helpers dispatch themselves.
    TestBed.inject(ScannedActionsSubject).subscribe((action) => dispatched.push(action));
    store.dispatch(new DataSupportEntities(['rates', 'sites']));
    // Drops the registration, so that a test sees only the actions that it causes.
    dispatched = [];
    // The mock is shared by all tests, and calls from an earlier one would spoil the count.
    snackBar.open.mockClear();
    // The effect logs each failure that it reports, which would clutter the output of the tests
    // that fail on purpose.
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
  });

  const rates = () => store.selectSignal(DataStore.entityStateSelector('rates'))();

  // The second registration adds another entry to `entities`, but the loaded record wins over the
  // idle one.
  it('keeps the record of an entity that is registered again', () => {
    store.dispatch(new DataLoadSuccess('rates', [1]));
    store.dispatch(new DataSupportEntity('rates'));
    expect(store.selectSignal(DataStore.$state$)()).toEqual({
      data: { rates: { loaded: true, loading: false, data: [1] }, sites: { loaded: false, loading: false } },
      entities: [{ key: 'rates' }, { key: 'sites' }, { key: 'rates' }],
    });
  });

  // Each row has a name, the actions to dispatch and the record expected afterwards. `toEqual`
  // ignores properties that are undefined, so a row that leaves out `data` or `error` expects them
  // to be empty.
  it.each<[string, Action[], object]>([
    ['a load deletes the old data', [new DataLoad('rates', 7)], { loading: true, loaded: false }],
    [
      'a failed load deletes the old data',
      [new DataLoadError('rates', 'e')],
      { loading: false, loaded: false, error: 'e' },
    ],
    [
      'a save keeps the data while it runs',
      [new DataSave('rates', 'b')],
      { loading: true, loaded: true, data: 'a' },
    ],
    [
      'a save replaces the data when the server returns some',
      [new DataSaveSuccess('rates', 'b')],
      { loading: false, loaded: true, data: 'b' },
    ],
    [
      'a save keeps the data when the server returns none',
      [new DataSaveSuccess('rates')],
      { loading: false, loaded: true, data: 'a' },
    ],
    [
      'a failed save keeps the data',
      [new DataSave('rates', 'b'), new DataSaveError('rates', 'e')],
      { loading: false, loaded: true, data: 'a', error: 'e' },
    ],
    [
      'a failed save leaves an empty record empty',
      [new DataClear('rates'), new DataSaveError('rates', 'e')],
      { loading: false, loaded: false, error: 'e' },
    ],
    [
      'a state can be set and patched',
      [
        new DataSetState('rates', { loaded: true, loading: true }),
        new DataPatchState('rates', { data: 'c' }),
      ],
      { loading: true, loaded: true, data: 'c' },
    ],
  ])('%s', (_rule, actions, state) => {
    // Every row starts from a loaded record with the data 'a', which shows whether an action keeps
    // or deletes it.
    store.dispatch(new DataLoadSuccess('rates', 'a'));
    actions.forEach((action) => store.dispatch(action));
    expect(rates()).toEqual(state);
  });

  it('waits for an entity, and loads it again for another identifier', () => {
    const outcomes: boolean[] = [];
    // The year serves as identifier and as data, so the last argument can tell whether the loaded
    // record belongs to the year that is asked for.
    const wait = (year: number) =>
      ensureEntityLoaded(store, 'rates', year, ({ data }) => data === year).subscribe((loaded) =>
        outcomes.push(loaded),
      );

    wait(2025);
    expect(dispatched).toEqual([new DataLoad('rates', 2025)]);
    store.dispatch(new DataLoadSuccess('rates', 2025));
    // The record for 2025 is there already, so this wait ends at once with true.
    wait(2025);
    expect(outcomes).toEqual([true, true]);

    dispatched = [];
    // The record still holds 2025, which doesn't match. It is cleared before the new load, so the
    // old year can't be taken for the answer.
    wait(2026);
    expect(dispatched).toEqual([new DataClear('rates'), new DataLoad('rates', 2026)]);
    // A failed load ends the wait with false, not with an error of the stream.
    store.dispatch(new DataLoadError('rates', 'e'));
    expect(outcomes).toEqual([true, true, false]);
  });

  // Without a registration the caller gets an error at once and doesn't wait for a record that may
  // never come.
  it('fails for an entity that is not registered', () => {
    const fail = vi.fn();
    ensureEntityLoaded(store, 'unknown', 1).subscribe({ error: fail });
    expect(fail).toHaveBeenCalledOnce();
  });

  it('turns loads and saves of one entity into success and error actions', () => {
    const actions = new Subject<Action>();
    const results: Action[] = [];
    // Identifier 0 makes the call fail, here by an error and below by a reply with `errors`.
    const load = entityLoadEffect(actions, 'rates', ({ identifier }) =>
      identifier === 0 ? throwError(() => 'lost') : of(identifier),
    );
    const reply = entityLoadVeskResponseEffect(actions, 'sites', ({ identifier }) =>
      of(identifier === 0 ? { errors: { refused: true } } : { data: identifier }),
    );
    const save = entitySaveEffect(actions, 'rates', ({ data }) => of(data));
    [load, reply, save].forEach((effect) => effect.subscribe((action) => results.push(action)));

    // The failing load comes first: the success after it shows that a failure doesn't end the
    // effect.
    [0, 1].forEach((id) => actions.next(new DataLoad('rates', id)));
    [0, 1].forEach((id) => actions.next(new DataLoad('sites', id)));
    actions.next(new DataSave('rates', 2));
    // Five actions give five results, although both load effects see all four loads. Each effect
    // therefore answers only for its own entity.
    expect(results).toEqual([
      new DataLoadError('rates', 'lost'),
      new DataLoadSuccess('rates', 1),
      new DataLoadError('sites', { refused: true }),
      new DataLoadSuccess('sites', 1),
      new DataSaveSuccess('rates', 2),
    ]);
  });

  it('tells the customer once when several loads or saves fail together', async () => {
    store.dispatch(new DataLoadError('rates', 'e'));
    store.dispatch(new DataSaveError('sites', 'e'));
    // The report waits for a dynamic import, so the snack bar opens some time after the dispatch.
    await vi.waitFor(() => expect(snackBar.open).toHaveBeenCalled());
    // The failed save falls into the pause after the failed load, so only the message about
    // loading appears.
    expect(snackBar.open.mock.calls).toEqual([
      ['Si è verificato un errore nel caricamento.', undefined, { duration: 4000 }],
    ]);
  });
});
