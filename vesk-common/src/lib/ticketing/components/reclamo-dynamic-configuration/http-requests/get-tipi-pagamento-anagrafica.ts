import { Observable } from 'rxjs';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { $api } from '@vesk-common-root/api';

export interface TipoPagamento {
  idtipoPagamento: number;
  descrizione: string;
}

/** Loads the payment types that are possible for these contract lines. */
export function getTipiPagamentoAnagrafica(
  client: ApiHttpClient,
  idAnagrafica: number,
  idRigheContratto: readonly (number | string)[],
): Observable<TipoPagamento[]> {
  return client.get($api`anagrafica/${idAnagrafica}/tipi-pagamento`, { params: { idRigheContratto } });
}
