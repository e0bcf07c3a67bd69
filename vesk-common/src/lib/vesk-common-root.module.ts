/*
 * Connects the common library to a host's store: its feature slices and effects join the root ones
 * that `StoreModule.forRoot` and `EffectsModule.forRoot` set up, so the host needs both. Angular
 * creates the imported modules before this class, which is why the constructor can read the stored
 * tokens and dispatch to effects that are already listening. The constructor makes a one-time
 * check of those tokens, which leads to at most one `JwtTokenExpired`, and then installs the iOS
 * file viewer.
 */
import { LocationStrategy } from '@angular/common';
import { LOCALE_ID, NgModule, inject } from '@angular/core';
import { MAT_FORM_FIELD_DEFAULT_OPTIONS } from '@angular/material/form-field';
import { EffectsModule } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, take } from 'rxjs';
import { JwtTokenExpired } from '@dalo/jwt/jwt.actions';
import { JwtModule } from '@dalo/jwt/jwt.module';
import { StateStoreModule } from '@dalo/store/store-class';
import { DialogLocationStrategy } from '@qor/dialog/dialog-location';
import { AdminPrivilegesEffects } from './admin-privileges/store/admin-privileges.effects';
import { AdminPrivilegesStore, STORE_ADMINPRIVILEGES } from './admin-privileges/store/admin-privileges.store';
import { AuthEffects } from './auth/store/auth.effects';
import { AuthStore } from './auth/store/auth.store';
import { SessionChangeEffects } from './auth/session-change.effects';
import { ConfigEffects } from './config/store/config.effects';
import { ConfigStore, STORE_CONFIG } from './config/store/config.store';
import { provideServerCalls } from './http/server-calls';
import { installIosViewFile } from './downloads/ios-view-file';
import { ModuliEffects } from './moduli/store/moduli.effects';
import { ModuliStore, STORE_MODULI } from './moduli/store/moduli.store';
import { OAuthEffects } from './oauth/store/oauth.effects';
import { OAuthStore } from './oauth/store/oauth.store';
import { StickersEffect } from './stickers/store/stickers.effects';
import { STORE_STICKERSBITMASK, StickersBitmaskStore } from './stickers/store/stickers.store';
import { DataStore } from './store/data-store/data-store';
import { DataStoreEffects } from './store/data-store/data-store.effects';
import { FK_AuthFeature, FK_OAuthFeature, getJwt } from './auth/session-selectors';

/**
 * The common library's slices and effects, and what every host needs, imported once by its root. It lists no widgets:
 * those are standalone and come with the screens that draw them.
 */
@NgModule({
  imports: [
    JwtModule.forRoot(),
    StateStoreModule.forFeature(FK_AuthFeature, AuthStore),
    StateStoreModule.forFeature(FK_OAuthFeature, OAuthStore),
    StateStoreModule.forFeature(STORE_CONFIG, ConfigStore),
    StateStoreModule.forFeature(STORE_MODULI, ModuliStore),
    StateStoreModule.forFeature('entities', DataStore),
    StateStoreModule.forFeature(STORE_ADMINPRIVILEGES, AdminPrivilegesStore),
    StateStoreModule.forFeature(STORE_STICKERSBITMASK, StickersBitmaskStore),
    EffectsModule.forFeature([
      DataStoreEffects,
      AuthEffects,
      SessionChangeEffects,
      ConfigEffects,
      ModuliEffects,
      OAuthEffects,
      AdminPrivilegesEffects,
      StickersEffect,
    ]),
  ],
  providers: [
    { provide: LOCALE_ID, useValue: 'it' },
    {
      provide: MAT_FORM_FIELD_DEFAULT_OPTIONS,
      useValue: { appearance: 'outline', subscriptSizing: 'dynamic' },
    },
    { provide: LocationStrategy, useClass: DialogLocationStrategy },
    provideServerCalls(),
  ],
})
export class VeskCommonModuleRoot {
  private readonly store = inject(Store);

  constructor() {
    this.refreshExpiredToken();
    installIosViewFile();
  }

  /** A token restored from an earlier run may have expired meanwhile. */
  private refreshExpiredToken(): void {
    // The filter comes before `take(1)`, so an empty first value doesn't use up the single check.
    // After the first tokens the subscription completes by itself; tokens that arrive later aren't
    // examined here.
    this.store
      .select(getJwt)
      .pipe(filter(Boolean), take(1))
      .subscribe((jwt) => {
        // Only an explicit `false` counts: `true` means that a renewal was already running, and
        // `undefined` says nothing about the tokens. With `expired` false and an expiration 60,000
        // ms ago a renewal starts; with one 60,000 ms ahead, or none, nothing happens.
        // `expiration` has to be a `Date` here, not its text form.
        if (jwt.expired === false && jwt.expiration && jwt.expiration.getTime() < Date.now()) {
          this.store.dispatch(JwtTokenExpired.of(jwt));
        }
      });
  }
}
