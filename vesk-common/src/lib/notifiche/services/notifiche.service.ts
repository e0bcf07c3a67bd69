/*
 * Wraps the server's notification endpoints and holds no state of its own. The lists of channels
 * and categories go through `HttpService`, while preferences and web messages go through
 * `AuthHttpService`. Two methods reshape those lists into options for select fields, and the
 * update methods normalize loosely typed input where their bodies are built.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { RequestOptions } from '@qor/http/http-client-base';
import { QorListItem } from '@qor/select/list-item';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { $api } from '@vesk-common-root/api';
import {
  CanaliNotifica,
  NotificaCategoria,
  NotificaWeb,
  NotificationContattoPreference,
  NotificationDefaultPreferenceConfig,
} from '../models/notifiche.models';

type IdKeys = 'idNotificaCategoria' | 'idCanaliNotifica';

/** Notifications, their channels, and the customer's preferences. */
@Injectable({ providedIn: 'root' })
export class NotificheService {
  private readonly http = inject(HttpService);
  private readonly authHttp = inject(AuthHttpService);

  getCanali(): Observable<CanaliNotifica[]> {
    return this.http.get($api`notifiche/canali`);
  }

  getCategorie(): Observable<NotificaCategoria[]> {
    return this.http.get($api`notifiche/categorie`);
  }

  getCanaliQorListItem(): Observable<QorListItem<number>[]> {
    return this.getCanali().pipe(
      map((canali) =>
        canali.map(({ idCanaliNotifica, descrizione }) => ({ value: idCanaliNotifica, label: descrizione })),
      ),
    );
  }

  /**
   * The audience becomes part of the label: "Offerte" with the target "Business" gives "Offerte -
   * Business". A null or empty target leaves "Offerte" alone, without a dangling dash.
   */
  getCategorieQorListItem(): Observable<QorListItem<number>[]> {
    return this.getCategorie().pipe(
      map((categorie) =>
        categorie.map(({ idNotificaCategoria, descrizione, target, descrizioneEstesa }) => ({
          value: idNotificaCategoria,
          label: target ? `${descrizione} - ${target}` : descrizione,
          description: descrizioneEstesa,
        })),
      ),
    );
  }

  getPreferenzeNotificheDefault(): Observable<NotificationDefaultPreferenceConfig[]> {
    return this.authHttp.get($api`notifiche/preferenze-default`);
  }

  updatePreferenzeNotificheDefault(
    preferenze: (Omit<NotificationDefaultPreferenceConfig, 'forza'> & { forza?: unknown })[],
  ): Observable<unknown> {
    // `forza` may be missing or of another type in the input, but is sent as a real boolean:
    // undefined, null and 0 become false.
    const body = preferenze.map((one) => ({ ...one, forza: Boolean(one.forza) }));
    return this.authHttp.post($api`notifiche/preferenze-default`, body);
  }

  getPreferenzeNotificheContatto(): Observable<NotificationContattoPreference[]> {
    return this.authHttp.get($api`notifiche/preferenze`);
  }

  updatePreferenzeNotificheContatto(
    preferenze: (Omit<NotificationContattoPreference, IdKeys> & Record<IdKeys, number | string>)[],
  ): Observable<unknown> {
    return this.authHttp.post($api`notifiche/preferenze`, preferenze);
  }

  /** Loads a page of notifications: the first one, or the one after the given id. */
  getNotificheWeb(fromIdNotificaMessage?: number | string | null, limit = 10): Observable<NotificaWeb[]> {
    // With the id 25 the path becomes `notifiche/list/25/?limit=10`, without one
    // `notifiche/list/?limit=10`. Null, an empty text and 0 all ask for the first page.
    const from = fromIdNotificaMessage ? `${encodeURIComponent(fromIdNotificaMessage)}/` : '';
    return this.authHttp.get($api.raw`notifiche/list/${from}?limit=${limit}`);
  }

  updateNotificheWebReadStatus(
    idNotificaMessage: number | string,
    isRead: boolean,
    options?: Pick<RequestOptions, 'context'>,
  ): Observable<unknown> {
    // The id may come as a text, so "42" is sent as the number 42.
    const body = { idNotificaMessage: parseInt(String(idNotificaMessage), 10), isRead };
    return this.authHttp.post($api`notifiche/set-read-status/`, body, options);
  }

  bulkUpdateNotificheWebReadStatus(isRead: boolean): Observable<unknown> {
    // No ids are sent: the body has only the new status.
    return this.authHttp.post($api`notifiche/bulk-read-status/`, { isRead });
  }
}
