/*
 * Tests the operators that wait for a slice to load, those that turn server calls into actions,
 * and two small helpers for streams. The streams emit synchronously, so the tests collect what
 * comes out in arrays and compare it at once, without timers. Loading states are played through a
 * subject, while replies of the server are observables made with `of` or `throwError`.
 */
import { Action } from '@ngrx/store';
import { BehaviorSubject, EMPTY, Observable, Subject, of, throwError } from 'rxjs';
import { stateObservableValue } from '@vesk-common/state-utils';
import {
  LoadableState,
  distinctArrayUntilChanged,
  ensureLoaded,
  handleEffect,
  handleVeskResponseEffect,
} from './operators';
import { VeskResponse } from '../http/vesk-response';

/**
 * Minimal actions whose payload shows what the operators passed to the constructor.
 */
class Success {
  readonly type = 'success';
  constructor(readonly result: unknown) {}
}
class Failure {
  readonly type = 'failure';
  constructor(readonly errors: unknown) {}
}

describe('waiting for a slice that is loaded once', () => {
  const IDLE = { loading: false, loaded: false };
  const LOADING = { loading: true, loaded: false };
  const LOADED = { loading: false, loaded: true };

  // Plays the states one by one: the first is there on subscription, the others follow. It returns
  // what was emitted, how often `load` was called and whether the slice still has a subscriber.
  const wait = (states: LoadableState[], load: (slice: Subject<LoadableState>) => void = () => {}) => {
    const slice = new BehaviorSubject(states[0]);
    const outcome: (boolean | 'end')[] = [];
    const request = vi.fn(() => load(slice));
    ensureLoaded(slice, request).subscribe({
      next: (loaded) => outcome.push(loaded),
      complete: () => outcome.push('end'),
    });
    states.slice(1).forEach((state) => slice.next(state));
    return { outcome, requests: request.mock.calls.length, watched: slice.observed };
  };

  // An idle state means two things. As the first state it calls for a load; after a loading state
  // it means that the load has failed. So [IDLE, LOADING, IDLE] gives one request and then false.
  it.each([
    ['emits true when it is loaded', [LOADED], 0, true],
    ['emits true when a load that is running succeeds', [LOADING, LOADED], 0, true],
    ['emits false when a load that is running fails', [LOADING, IDLE], 0, false],
    ['loads an idle slice', [IDLE, LOADING, LOADED], 1, true],
    ['emits false when its own load fails', [IDLE, LOADING, IDLE], 1, false],
  ])('%s', (_name, states, requests, loaded) => {
    // `watched` must be false: the wait unsubscribes after its first result and ignores later
    // states.
    expect(wait(states)).toEqual({ outcome: [loaded, 'end'], requests, watched: false });
  });

  it('loads once, also when the slice changes during the call', () => {
    // Both states arrive while `load` is still running, that is, while the idle state is still
    // being handled.
    const load = (slice: Subject<LoadableState>) => [LOADING, LOADED].forEach((state) => slice.next(state));
    expect(wait([IDLE], load)).toMatchObject({ outcome: [true, 'end'], requests: 1 });
  });
});

describe('server calls of effects', () => {
  // Runs the function as an effect would, with an action and an index, and collects what it emits.
  const actionsOf = (run: (action: Action, index: number) => Observable<unknown>) => {
    const actions: unknown[] = [];
    run({ type: 'ask' }, 0).subscribe((action) => actions.push(action));
    return actions;
  };
  const httpError = { status: 500 };

  // What decides is whether `errors` is truthy: null counts as a success, but an empty object is a
  // failure even when there is data.
  it.each<[VeskResponse | 'fails', Action]>([
    [{ data: 7 }, new Success(7)],
    [{ data: 7, errors: null }, new Success(7)],
    [{}, new Success(undefined)],
    [{ data: 7, errors: {} }, new Failure({})],
    ['fails', new Failure(httpError)],
  ])('end with an action for the reply %j', (reply, action) => {
    const call = () => (reply === 'fails' ? throwError(() => httpError) : of(reply));
    expect(actionsOf(handleVeskResponseEffect(call, Success, Failure))).toEqual([action]);
    // Without a failure class a success looks the same, and a failure ends quietly with no action.
    expect(actionsOf(handleVeskResponseEffect(call, Success))).toEqual(
      action instanceof Success ? [action] : [],
    );
  });

  it('end with an action for each result, and for an error that the call throws', () => {
    expect(actionsOf(handleEffect(() => of(1, 2), Success))).toEqual([new Success(1), new Success(2)]);
    // Throws before there is an observable. `defer` turns this into an error of the stream, where
    // it becomes a failure action like any other.
    const broken = () => {
      throw httpError;
    };
    expect(actionsOf(handleEffect(broken, Success, Failure))).toEqual([new Failure(httpError)]);
  });
});

it('a list passes when its elements changed, or when it is missing', () => {
  // Two objects that look alike. Elements are compared by identity, so [b, a] passes after [a, b].
  const [a, b] = [{}, {}];
  const missing = null as unknown as object[];
  const passed: object[][] = [];
  of<object[][]>([a, b], [a, b], [b, a], [b], [], [], missing, missing)
    .pipe(distinctArrayUntilChanged<object>())
    .subscribe((list) => passed.push(list));
  // The second empty list is dropped as equal to the first, but a missing list passes both times,
  // because it never counts as equal to the one before.
  expect(passed).toEqual([[a, b], [b, a], [b], [], missing, missing]);
});

it('stateObservableValue returns the current value of a stream, and throws when there is none', () => {
  expect(stateObservableValue(new BehaviorSubject<string | undefined>(undefined))).toBeUndefined();
  const later = new Subject();
  // One stream has not emitted yet and the other completes without a value; neither has a current
  // value to return.
  for (const stream of [later, EMPTY]) {
    expect(() => stateObservableValue(stream)).toThrow('Source observable is not a state observable.');
  }
  // No subscription may be left behind when the call throws.
  expect(later.observed).toBe(false);
});
