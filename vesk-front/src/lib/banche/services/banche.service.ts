/*
 * Reads bank data for the widgets. The customer's mandates are fetched through the authenticated
 * service, as a list by GraphQL or singly by id, while the retailer's account goes through the
 * plain one.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, defer } from 'rxjs';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import {
  graphqlutils_prepareArg,
  graphqlutils_prepareListPart,
  prepareGraphQLQuery,
  wholeNumber,
} from '@vesk-common/graphql/graph-ql-utils';
import { HttpService } from '@vesk-common/http/http.service';
import { VeskResponse } from '@vesk-common/http/vesk-response';
import { $api } from '@vesk-common-root/api';
import { BankMandate } from '../models/bank-mandate';
import { SupplierBankAccount } from '../models/supplier-bank-account';

/** The id that stands for mandates without an alignment state. */
const NO_STATE = -1;

@Injectable({ providedIn: 'root' })
export class BancheService {
  private readonly authHttp = inject(AuthHttpService);
  private readonly http = inject(HttpService);

  /**
   * The sort always gets idbanca as its last key when it is set: "statoAllineamento asc" becomes
   * "statoAllineamento asc, idbanca". Rows with the same state thus keep a fixed order from page
   * to page.
   */
  getBanche(
    idAnagrafica: number | string,
    statiAllineamento: number[] | null,
    properties: string[],
    first?: number,
    offset?: number,
    sort?: string,
  ): Observable<BankMandate[]> {
    // Defers the work to the subscription, so an error thrown while the arguments are prepared
    // reaches the subscriber through the observable.
    return defer(() => {
      // [-1, 3] is sent as [null,3]. For null or an empty list the length is 0, and the filter
      // below drops that entry, so no state filter is sent.
      const states = (statiAllineamento ?? []).map((id) => (id === NO_STATE ? null : wholeNumber(id)));
      const args = [
        graphqlutils_prepareArg('idanagrafica', idAnagrafica),
        states.length && `idstatoAllineamento: ${JSON.stringify(states)}`,
        ...graphqlutils_prepareListPart({ first, offset, sort }, 'idbanca'),
      ];
      // The id is requested even if no column shows it, because selecting a row needs it.
      const fields = prepareGraphQLQuery(['idbanca', ...properties]);
      return this.authHttp.query(
        `{ banche( ${args.filter(Boolean).join(',')} ) {${fields} } }`,
        null,
        ({ banche }: { banche: BankMandate[] }) => banche,
      );
    });
  }

  getBanca(idBanca: number): Observable<VeskResponse<BankMandate>> {
    return this.authHttp.get<VeskResponse<BankMandate>>($api`banche/${idBanca}`);
  }

  /** Needs no sign-in. */
  getBancaAppoggio(): Observable<VeskResponse<SupplierBankAccount>> {
    return this.http.get($api`banche/appoggio`);
  }
}
