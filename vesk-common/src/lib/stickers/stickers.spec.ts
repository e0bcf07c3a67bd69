/*
 * Tests the sticker catalogue, from the pure helpers up to the guard, the effect and the store.
 * Tag filtering and access levels run on plain data. The last group runs the real store and
 * services against a fake server, in a module built anew for each test. There `request` picks out
 * one open call and `flush` answers it synchronously, so assertions can follow at once.
 */
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { EffectsModule } from '@ngrx/effects';
import { Store, StoreModule } from '@ngrx/store';
import { StateStoreModule } from '@dalo/store/store-class';
import { appConfigFactory } from '@vesk-common/app.config';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { provideServerCalls } from '@vesk-common/http/server-calls';
import { $api } from '@vesk-common-root/api';
import { StickersBitmaskGuard, filterStickerTypes, getStickersBitmask } from '../for-other-programs/stickers';
import { AccessLevelFlags, MaxAccessLevelMask } from './models/access-level.enum';
import { getAccessLevelMask } from './models/role-type.enum';
import { PrivilegesService } from './services/privileges.service';
import { LoadStickersBitmask } from './store/stickers.actions';
import { StickersEffect } from './store/stickers.effects';
import { STORE_STICKERSBITMASK, StickersBitmaskStore } from './store/stickers.store';

/**
 * A chain of parents: 3 leads to 2, 2 to 1, and 1 to none.
 */
const objectTypes = [
  { objectTypeCode: 1, entity: 'Anagrafica', parentObjectTypeCode: 0 },
  { objectTypeCode: 2, entity: 'Sede', parentObjectTypeCode: 1 },
  { objectTypeCode: 3, entity: 'Fornitura', parentObjectTypeCode: 2 },
];
/**
 * The codes are out of order, so a result shows whether the order of this list is kept. Code 4 has
 * a tag but no object type.
 */
const stickerTypes = [1, 3, 2, 4].map((objectTypeCode) => ({
  objectTypeCode,
  sticker: `tag of ${objectTypeCode}`,
  bitFlagHex: '1',
}));

describe('tags that apply to a kind of object', () => {
  const codes = (types: typeof objectTypes, code: number) =>
    filterStickerTypes(stickerTypes, types, code).map(({ objectTypeCode }) => objectTypeCode);

  it('are its own and those of its ancestors', () => {
    expect(codes(objectTypes, 2)).toEqual([1, 2]);
    // The walk goes 3, 2, 1, yet the tags come as 1, 3, 2, because filtering keeps their own
    // order.
    expect(codes(objectTypes, 3)).toEqual([1, 3, 2]);
    // No object type has code 4, so the chain stays empty and even the tag for 4 is left out.
    expect(codes(objectTypes, 4)).toEqual([]);
  });

  it('are found when parents form a circle', () => {
    const [root, ...rest] = objectTypes;
    // With 3 as the parent of 1, the walk goes 1, 3, 2 and meets 1 again. Without the stop at a
    // known code it would never end.
    expect(codes([{ ...root, parentObjectTypeCode: 3 }, ...rest], 1)).toEqual([1, 3, 2]);
  });
});

it('access levels depend on the role type', () => {
  expect(MaxAccessLevelMask).toBe(31);
  // Bit 1 gives 31 without 16, which is 15, and bit 2 gives 16. Bit 4 is no kind of role, so 4
  // gives 0, and 7 gives the same as 3.
  expect([0, 1, 2, 3, 4, 7].map(getAccessLevelMask)).toEqual([0, 15, 16, 31, 0, 31]);
  const levels = AccessLevelFlags.getIterator();
  // There are six levels, so the seventh value shows that the cycle starts again at 0.
  expect(Array.from({ length: 7 }, () => levels.next().value)).toEqual([0, 1, 2, 4, 8, 16, 0]);
});

describe('the catalogue of tags', () => {
  let server: HttpTestingController;
  let store: Store;

  beforeEach(() => {
    TestBed.configureTestingModule({
      imports: [
        StoreModule.forRoot({}),
        EffectsModule.forRoot(),
        StateStoreModule.forFeature(STORE_STICKERSBITMASK, StickersBitmaskStore),
        EffectsModule.forFeature([StickersEffect]),
      ],
      providers: [
        provideServerCalls(),
        provideHttpClientTesting(),
        { provide: APP_CONFIG, useFactory: appConfigFactory },
      ],
    });
    server = TestBed.inject(HttpTestingController);
    store = TestBed.inject(Store);
  });

  // Throws unless exactly one open request matches, so each use also proves that the call was
  // sent.
  const request = (path: string) => server.expectOne($api.raw`stickers/${path}`);

  it('is loaded by the first page that needs it, and again after a failure', () => {
    const passed: boolean[] = [];
    const activate = () =>
      TestBed.inject(StickersBitmaskGuard)
        .canActivate()
        .subscribe((pass) => passed.push(pass));
    const catalogue = store.selectSignal(getStickersBitmask);

    activate();
    request('object-types').flush(objectTypes);
    // One failed request is enough: the guard answers false although the object types have
    // arrived.
    request('sticker-types').flush(null, { status: 403, statusText: 'Forbidden' });
    expect(passed).toEqual([false]);

    activate();
    request('object-types').flush(objectTypes);
    request('sticker-types').flush(stickerTypes);
    // The catalogue is in the store by now, so the guard passes without a request; `verify` would
    // fail on an open one.
    activate();
    server.verify();
    expect(passed).toEqual([false, true, true]);
    expect(catalogue()).toEqual({ objectTypes, stickerTypes });

    store.dispatch(new LoadStickersBitmask());
    // Starting a load drops the old catalogue at once, before any answer.
    expect(catalogue()).toBeUndefined();
  });

  it('has privileges with only the access levels that a role can have', () => {
    const received = vi.fn();
    TestBed.inject(PrivilegesService).getPrivilegesM().subscribe(received);
    request('object-types').flush([{ objectTypeCode: 0, entity: 'Nessuna' }, ...objectTypes]);
    request('sticker-types').flush(stickerTypes);
    // 63 is 32 + 31. Only the bit for 32 is lost, and the other fields stay as they are.
    request('privileges').flush([{ privilegeId: 'p', accessLevelMask: 63 }]);
    expect(received.mock.lastCall).toEqual([
      { objectTypes, stickerTypes, privileges: [{ privilegeId: 'p', accessLevelMask: 31 }] },
    ]);
  });
});
