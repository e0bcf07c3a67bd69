import { Observable, map } from 'rxjs';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { RigaContratto, getContratti } from '../../../http-requests/get-contratti';
import { byLabel } from '../../../utils/by-label';

/** A contract line as a choice. */
export interface RigaDaAssociare extends RigaContratto {
  value: string;
  label: string;
}

export function getRigheContrattoDaAssociare(
  client: ApiHttpClient,
  idAnagrafica: number,
): Observable<RigaDaAssociare[]> {
  return getContratti(client, idAnagrafica).pipe(
    map(({ data }) => toRigheDaAssociare(data?.contratti ?? [])),
  );
}

export function toRigheDaAssociare(righe: readonly RigaContratto[]): RigaDaAssociare[] {
  return righe
    .filter(({ codUtility }) => ['EE', 'GAS'].includes(codUtility))
    .map((riga) => {
      const { codicePunto, codUtility, idrigaContratto, indirizzo, localita, provincia } = riga;
      const place = [indirizzo, localita, provincia && `(${provincia})`].filter(Boolean).join(' ');
      const point = codicePunto ? `-${codicePunto}` : '';
      const label = `${place} ${point} - ${codUtility}`;
      return { ...riga, value: String(idrigaContratto), label };
    })
    .sort(byLabel);
}

/** The ids of the chosen lines of one utility. */
export function chosenLines(
  righe: readonly RigaDaAssociare[],
  chosen: readonly string[] | null | undefined,
  codUtility: string,
): string[] {
  return righe
    .filter((riga) => riga.codUtility === codUtility && chosen?.includes(riga.value))
    .map(({ value }) => value);
}
