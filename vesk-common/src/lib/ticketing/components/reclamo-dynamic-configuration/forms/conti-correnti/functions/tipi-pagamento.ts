import { Observable, map } from 'rxjs';
import { QorListItem } from '@qor/select/list-item';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { getTipiPagamentoAnagrafica } from '../../../http-requests/get-tipi-pagamento-anagrafica';
import { ContiCorrentiParameters } from './get-parameters';

/** How contract lines can be paid, as far as the request type allows it. */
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
