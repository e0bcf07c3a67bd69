/*
 * Makes six effects classes with one factory. Each class listens for `Logout` and answers with the
 * `Clear` action of its own slice.
 */
import { inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { map } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { Logout } from '@vesk-common/auth/store/auth.actions';
import { ClearBanche } from '../banche/store/banche.actions';
import { ClearContatto } from '../contatto/store/contatti.actions';
import { ClearCreditcard } from '../creditcard/store/creditcard.actions';
import { ClearDichiarazioneiva } from '../dichiarazione-iva/store/dichiarazione.actions';
import { ClearFornitura } from '../fornitura/store/fornitura.actions';
import { ClearReclamo } from '@vesk-front/requests/store/ticketing.actions';

/** Dispatches `Clear` after a sign-out, for programs that react to it. The slices clear themselves without it. */
const clearsAtLogout = (Clear: new () => Action) =>
  class {
    /**
     * `createEffect` calls its function at once, while the injector constructs the class. `inject`
     * would throw if it were called later, outside that context.
     */
    readonly onLogout$ = createEffect(() =>
      inject(Actions).pipe(
        ofAction(Logout),
        map(() => new Clear()),
      ),
    );
  };

/**
 * Each call returns a class of its own, so the injector can tell the effects apart.
 */
export const BancheEffects = clearsAtLogout(ClearBanche);
export const ContattiEffects = clearsAtLogout(ClearContatto);
export const CreditcardEffects = clearsAtLogout(ClearCreditcard);
export const DichiarazioneIvaEffects = clearsAtLogout(ClearDichiarazioneiva);
/**
 * The factory passes no argument, so the mode is `both` and the two scopes are cleared together.
 */
export const FornituraEffects = clearsAtLogout(ClearFornitura);
export const TicketingStateEffects = clearsAtLogout(ClearReclamo);
