import { Observable } from 'rxjs';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { $api } from '@vesk-common-root/api';

export interface TipoPagamento {
  idtipoPagamento: number;
  descrizione: string;
}

/** The ways in which these contract lines can be paid. */
export function getTipiPagamentoAnagrafica(
  client: ApiHttpClient,
  idAnagrafica: number,
  idRigheContratto: readonly (number | string)[],
): Observable<TipoPagamento[]> {
  return client.get($api`anagrafica/${idAnagrafica}/tipi-pagamento`, { params: { idRigheContratto } });
}
