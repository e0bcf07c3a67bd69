/*
 * Registers the store slices and effects of the front features, and does the start-up work for the
 * app or an embedding page. Creating the module first copies the address and takes the return
 * page, then follows the stored session and dispatches the first requests. The constructor calls
 * none of the public methods, so the host has to. Two of them turn the copies into actions: the
 * answer of an identity provider, or the selections and link actions to execute. The third keeps a
 * cookie in step with the customer's tags.
 */
import { NgModule, inject } from '@angular/core';
import { EffectsModule } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { StateStoreModule } from '@dalo/store/store-class';
import { QorNotificationTemplateService } from '@qor/notifications/notification-template.service';
import { TryRefreshUserInfo } from '@vesk-common/auth/store/auth.actions';
import { LoginOAuthWithConfigId, TryOAuthLogin } from '@vesk-common/oauth/store/oauth.actions';
import { TicketingModel } from '@vesk-common/ticketing/symbols/ticketing-model';
import { CookieService } from '@vesk-common/storage/cookie.service';
import { DataSupportEntities } from '@vesk-common/store/data-store/data-store.actions';
import { takeReturnPage } from '@vesk-common/auth/return-page';
import { followStoredSession } from '@vesk-common/auth/stored-session';
import { PageLocation } from '@vesk-common/page/page-location.service';
import { pageLoadType } from '@vesk-common/page/page-restored';
import { followTranslation } from '@vesk-common/page/page-translation';
import { getAuth, getCurrentStickers } from '@vesk-common/auth/session-selectors';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { AdesioneEffects } from './adesione/stores/adesione-store/adesione.effects';
import { featureKey } from './adesione/stores/adesione-store/adesione.selectors';
import { AdesioneStore } from './adesione/stores/adesione-store/adesione.store';
import { keepDraft } from './adesione/utils/contract-draft';
import { BancheStore } from './banche/store/banche.store';
import { ContattiStore } from './contatto/store/contatti.store';
import { CreditcardStore } from './creditcard/store/creditcard.store';
import { DichiarazioneIvaStore } from './dichiarazione-iva/store/dichiarazione.store';
import { FattureEffects } from './fatturazione/store/fatture.effects';
import { FattureStore } from './fatturazione/store/fatture.store';
import { PaymentEffects } from './fatturazione/store/payment/payment.effects';
import { PaymentStore } from './fatturazione/store/payment/payment.store';
import { FornituraStore } from './fornitura/store/fornitura.store';
import {
  FK_BancheFeature,
  FK_ContattiFeature,
  FK_CreditcardFeature,
  FK_FattureFeature,
  FK_FornituraFeature,
  FK_PaymentFeature,
  FK_TicketingFeature,
} from './front-store-state';
import { isForRecord, readLinkActions } from './link-actions';
import { providers as notificheProviders } from './notifiche/providers';
import { VESK_TEMPLATE } from './notifiche/services/vesk-notification.service';
import { RecuperoPasswordEffects } from './profilo/store/recupero-password.effects';
import { ValidazioneAmmCondominioEffects } from './profilo/store/validazione-amm-condominio.effects';
import { ValidazioneMailEffects } from './profilo/store/validazione-mail.effects';
import { VALIDAZIONEMAIL_CONFIG, ValidazioneMailStore } from './profilo/store/validazione-mail.store';
import { TicketingStore } from './requests/store/ticketing.store';

/** The slices and effects of the front features, and what runs when the app starts. */
@NgModule({
  imports: [
    StateStoreModule.forFeature(FK_FornituraFeature, FornituraStore),
    StateStoreModule.forFeature(FK_BancheFeature, BancheStore),
    StateStoreModule.forFeature(FK_CreditcardFeature, CreditcardStore),
    StateStoreModule.forFeature(FK_FattureFeature, FattureStore),
    StateStoreModule.forFeature(FK_PaymentFeature, PaymentStore),
    StateStoreModule.forFeature(FK_ContattiFeature, ContattiStore),
    StateStoreModule.forFeature(FK_TicketingFeature, TicketingStore),
    StateStoreModule.forFeature(featureKey, AdesioneStore),
    StateStoreModule.forFeature('diva', DichiarazioneIvaStore),
    StateStoreModule.forFeature(VALIDAZIONEMAIL_CONFIG, ValidazioneMailStore),
    EffectsModule.forFeature([
      ValidazioneMailEffects,
      RecuperoPasswordEffects,
      ValidazioneAmmCondominioEffects,
      FattureEffects,
      PaymentEffects,
      AdesioneEffects,
    ]),
  ],
  providers: notificheProviders,
})
export class VeskFrontModuleRoot {
  /**
   * Field initialisers run from top to bottom, before the constructor body. `store` must therefore
   * stay above `auth`, and `page` above `opened`.
   */
  private readonly store = inject(Store);
  private readonly cookies = inject(CookieService);
  private readonly page = inject(PageLocation);
  /**
   * A signal, so that a method sees the session as it is when the method runs, not as it was at
   * the start.
   */
  private readonly auth = this.store.selectSignal(getAuth);
  /** The original address, because guards and the router change it before the methods below run. */
  private readonly opened = { hash: this.page.hash, search: this.page.search };

  /** Read here, because `followStoredSession` in the constructor may empty the tab's storage. */
  private readonly returnPage = takeReturnPage();

  constructor() {
    followStoredSession();
    // The web view of a phone translates nothing.
    if (!inject(APP_CONFIG).isMobileApp) {
      followTranslation();
    }
    // Either condition is enough: a return page counts even if the load type is `navigate`. Only a
    // `navigate` load without a return page skips the call.
    if (this.returnPage || pageLoadType() !== 'navigate') {
      keepDraft();
    }
    // Both actions go out while the module is being created, so they precede those of the return
    // page and the link.
    this.store.dispatch(new TryRefreshUserInfo());
    this.store.dispatch(new DataSupportEntities([TicketingModel.MotiviReclamoConfigResource]));
    // The template is registered as a function with a dynamic import, so creating this module
    // doesn't itself load the component.
    inject(QorNotificationTemplateService).registerTemplateType(VESK_TEMPLATE, () =>
      import('./notifiche/components/notification-item/notification-item.component').then(
        (m) => m.VeskNotificationItemComponent,
      ),
    );
  }

  /** Completes a sign-in after the return from an identity provider. Runs once after the start. */
  tryOAuthLogin(): void {
    const { hash, search } = this.opened;
    // A hash wins over the query unless it is empty or exactly `#_=_`. The choice doesn't depend
    // on the content: a hash without `state` leaves the query unread.
    const answer = hash && hash !== '#_=_' ? hash : search;
    // `slice(1)` drops the leading `#` or `?`. An empty address stays empty and gives no `state`.
    const state = new URLSearchParams(answer.slice(1)).get('state');
    // The id is the second part between semicolons: `abc;7;x` gives `7`, and `abc` gives
    // undefined. `URLSearchParams` has already decoded a `%3B`. An empty second part, as in
    // `abc;`, dispatches nothing either.
    const oAuthConfigId = state?.split(';')[1];
    if (oAuthConfigId) {
      this.store.dispatch(new TryOAuthLogin(oAuthConfigId));
    }
  }

  /** Executes the actions of the link that opened the app. Runs once after the start. */
  executeInjectedUrlActions(): void {
    // Read before the first dispatch, so both filters below compare the link with the session as
    // it was at the call, whatever the selections of the return page change.
    const { user, anagrafica } = this.auth();
    // These go first, so a link action that sets the same state is applied last.
    this.returnPage?.selections.forEach((selection) => this.store.dispatch(selection));
    readLinkActions(this.opened.hash)
      // A link must not replace the signed-in user with the provider's user without asking.
      .filter(({ type }) => !(user && type === LoginOAuthWithConfigId.type))
      .filter((action) => isForRecord(action, anagrafica?.idAnagrafica))
      .forEach((action) => this.store.dispatch(action));
  }

  /** For web sites that host the widgets: "wp" sites read the customer's tags from a cookie. */
  initEnvironment(env: string): void {
    if (env !== 'wp') {
      return;
    }
    // The year rolls over by itself: month index 9 plus 6 is 15, which becomes April of the next
    // year. A day that the target month lacks moves into the following one, so 31 August leads to
    // early March. The date is set once per call, and later writes of the cookie don't extend it.
    const expires = new Date();
    expires.setMonth(expires.getMonth() + 6);
    // The current tags arrive at once on subscription. It then stays open, so the cookie follows
    // later changes, and empty or missing tags remove it instead of storing an empty value.
    this.store.select(getCurrentStickers).subscribe((stickers) => {
      if (stickers) {
        this.cookies.put('wordpress_logged_in_zel', stickers, { expires, path: '/' });
      } else {
        this.cookies.remove('wordpress_logged_in_zel');
      }
    });
  }
}
