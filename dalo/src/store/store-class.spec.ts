/*
 * Tests the store decorators on a small slice that adds up numbers. The first test goes the whole
 * way from registration through dispatch to the selector, the others need no store.
 */
import { TestBed } from '@angular/core/testing';
import { Action, Store, StoreModule } from '@ngrx/store';
import { Subject } from 'rxjs';
import {
  ActionReducer,
  StateStore,
  StateStoreModule,
  createStateStoreSelector,
  ofAction,
} from './store-class';

class Add {
  static readonly type = '[Sum] Add';
  readonly type = Add.type;

  constructor(
    readonly amount: number,
    readonly note?: string,
  ) {}
}

class Reset {
  static readonly type = '[Sum] Reset';
  readonly type = Reset.type;
}

interface Sum {
  total: number;
  note?: string;
}

/**
 * The note is there to show that a reducer's result replaces the slice: `add` returns none, so it
 * must vanish.
 */
@StateStore<Sum>({ total: 0, note: 'new' })
class SumStore {
  static readonly $state$ = createStateStoreSelector<Sum>(SumStore);

  @ActionReducer(Add)
  add(state: Sum, { amount }: Add): Sum {
    // Works only if the reducer method is called on an instance of the class, since it uses
    // `this`.
    return { total: this.sum(state.total, amount) };
  }

  @ActionReducer(Reset)
  reset(): Sum {
    return { total: 0 };
  }

  private sum(left: number, right: number): number {
    return left + right;
  }
}

describe('store classes', () => {
  it('reduce actions by their type, also plain objects, and replace the slice', () => {
    TestBed.configureTestingModule({
      imports: [StoreModule.forRoot({}), StateStoreModule.forFeature('sum', SumStore)],
    });
    const store = TestBed.inject(Store);
    const sum = store.selectSignal(SumStore.$state$);
    expect(sum()).toEqual({ total: 0, note: 'new' });

    store.dispatch(new Add(2));
    // Matched by its `type` alone: 0 + 2 + 3 gives 5.
    store.dispatch({ type: '[Sum] Add', amount: 3 } as Action);
    expect(sum()).toEqual({ total: 5 });
  });

  it('find actions in a stream by their type', () => {
    const actions = new Subject<Action>();
    const found: string[] = [];
    actions.pipe(ofAction<Add | Reset>(Add, Reset)).subscribe(({ type }) => found.push(type));
    [new Add(1), { type: 'other' }, { type: '[Sum] Reset' }].forEach((action) => actions.next(action));
    expect(found).toEqual(['[Sum] Add', '[Sum] Reset']);
  });

  it('write an action as JSON with its fields in constructor order and the type last', () => {
    // Parameter properties are created before the `type` field, which puts `type` last.
    expect(JSON.stringify(new Add(1, 'tip'))).toBe('{"amount":1,"note":"tip","type":"[Sum] Add"}');
  });
});
