/*
 * Builds the Angular test module in which specs run the session's store and effects. A spec
 * creates one SessionTestBed per test, dispatches actions, answers or refuses the calls that these
 * cause, and then looks at the recorded actions or the mock page. Config and moduli are loaded in
 * the constructor, before the recording starts, so the record holds only what follows.
 */
import { HttpTestingController, TestRequest, provideHttpClientTesting } from '@angular/common/http/testing';
import { ModuleWithProviders, Provider, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EffectsModule } from '@ngrx/effects';
import { Action, ScannedActionsSubject, Store, StoreModule } from '@ngrx/store';
import { LoadConfigSuccess } from '@vesk-common/config/store/config.actions';
import { ConfigKeys } from '@vesk-common/config/store/config.models';
import { LoadModuliSuccess } from '@vesk-common/moduli/store/moduli.actions';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { VeskCommonModuleRoot } from '@vesk-common/vesk-common-root.module';
import { provideServerCalls } from '@vesk-common/http/server-calls';
import { AnagraficaInfo, UserInfo, UserInfoReply } from '../auth.models';

interface Setting {
  isMobileApp?: boolean;
  trustedOrigins?: string[];
  moduli?: Record<string, boolean>;
  config?: ConfigKeys;
  providers?: Provider[];
  /** Modules that need the session's slices. */
  imports?: (Type<unknown> | ModuleWithProviders<unknown>)[];
  address?: { hash: string; search: string };
}

/** The session's slices and effects, with a mock server and a mock page. */
export class SessionTestBed {
  /**
   * The injector hands out this very object, so a spec can still add or replace members after the
   * constructor, as with `renew`, which is not here by default.
   */
  readonly page = {
    href: 'https://localhost/login',
    origin: 'https://localhost',
    hash: '',
    search: '',
    embedder: '',
    replaceState: vi.fn(),
    replace: vi.fn(),
    assign: vi.fn(),
    reload: vi.fn(),
  };
  readonly store: Store;
  /**
   * Filled after the reducers have run, with the actions of effects as well as those of the spec.
   */
  readonly dispatched: Action[] = [];
  private readonly http: HttpTestingController;

  constructor({
    isMobileApp = true,
    trustedOrigins = [],
    moduli = {},
    config = {},
    providers = [],
    imports = [],
    address,
  }: Setting = {}) {
    Object.assign(this.page, address);
    // Comes before the store is created, so that no session of an earlier test is left in
    // localStorage. sessionStorage is not touched.
    localStorage.clear();
    // The store would freeze its state, and with the dates also the faked clock.
    const runtimeChecks = { strictStateImmutability: false, strictActionImmutability: false };
    // The spec's own providers stand last, and Angular takes the last one for a token, so they can
    // replace the mocks above them.
    TestBed.configureTestingModule({
      imports: [
        StoreModule.forRoot({}, { runtimeChecks }),
        EffectsModule.forRoot([]),
        VeskCommonModuleRoot,
        ...imports,
      ],
      providers: [
        provideServerCalls(),
        provideHttpClientTesting(),
        {
          provide: APP_CONFIG,
          useValue: { apiEndpoint: '', isMobileApp, trustedOrigins, appId: 'it.example.app' },
        },
        { provide: PageLocation, useValue: this.page },
        ...providers,
      ],
    });
    // The first inject creates the module. After it TestBed accepts no further configuration, so a
    // spec has to pass its imports and providers to the constructor.
    this.store = TestBed.inject(Store);
    this.http = TestBed.inject(HttpTestingController);
    this.dispatch(new LoadConfigSuccess(config), new LoadModuliSuccess(moduli));
    TestBed.inject(ScannedActionsSubject).subscribe((action) => this.dispatched.push(action));
  }

  dispatch(...actions: Action[]): void {
    actions.forEach((action) => this.store.dispatch(action));
  }

  /** The open call of this path. */
  call(path: string): TestRequest {
    // Fails unless exactly one open call matches, and takes that call off the open ones. A spec
    // therefore keeps the result if it needs the request again.
    return this.http.expectOne(({ url }) => url.endsWith(`api/${path}`));
  }

  answer(path: string, reply: object | null): void {
    this.call(path).flush(reply);
  }

  /**
   * The status must be an error, such as 401. The body then has the shape that readLoginErrors
   * reads; without `errors` that function falls back to apiNotReachable.
   */
  refuse(path: string, status: number, errors?: object): void {
    this.call(path).flush({ errors }, { status, statusText: 'Refused' });
  }

  /** The types of the dispatched actions, without the part in brackets. */
  get dispatchedTypes(): string[] {
    // '[Auth] Login' becomes 'Login'.
    return this.dispatched.map(({ type }) => type.replace(/^\[.*\] /, ''));
  }

  get last(): Action | undefined {
    return this.dispatched.at(-1);
  }
}

/**
 * The name goes into both tokens, so a test can tell a renewed pair from the old one: 'new' gives
 * 'new access' and 'new refresh'.
 */
export const tokens = (name: string) => ({
  data: { access_token: `${name} access`, refresh_token: `${name} refresh` },
});

/** A user with the id 1 who may act for `records`. Each record is its id, then its tags. */
export const sessionOf = (stickers: string, ...records: [number, string?][]): UserInfoReply => ({
  userInfo: { idAnagrafica: 1, username: 'maria', stickers } as UserInfo,
  anagrafiche: records.map(([idAnagrafica, tags]) => ({ idAnagrafica, stickers: tags }) as AnagraficaInfo),
});
