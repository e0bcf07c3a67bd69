import { Observable, map } from 'rxjs';
import { QorListItem } from '@qor/select/list-item';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { getTipiPagamentoAnagrafica } from '../../../http-requests/get-tipi-pagamento-anagrafica';
import { ContiCorrentiParameters } from './get-parameters';

/** Loads the payment types of contract lines that the request type allows. */
export function getTipiPagamentoSelect(
  client: ApiHttpClient,
  { idAnagrafica, tipiPagamentoSelezionabili }: ContiCorrentiParameters,
) {
  return (idRigheContratto: readonly string[]): Observable<QorListItem<number>[]> =>
    getTipiPagamentoAnagrafica(client, idAnagrafica, idRigheContratto).pipe(
      map((tipi) =>
        tipi
          .map(({ idtipoPagamento, descrizione }) => ({ value: idtipoPagamento, label: descrizione }))
          .filter(({ value }) => tipiPagamentoSelezionabili.includes(String(value))),
      ),
    );
}
