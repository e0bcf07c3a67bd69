import { ContrattiQuery, ContrattiService } from '@vesk-front/contratto/services/contratti.service';
import { PagedDataSource } from '../../common/paged-data-source';
import { SupplyRow } from '../../../layout/components/fornitura/supply-row';

const PROPERTIES = [
  'dataInizioValidita',
  'dataFineValidita',
  'descrizioneSede',
  'indirizzo',
  'localita',
  'provincia',
  'idmacroStato',
  'macroStato',
  'statoRiga',
  'codicePunto',
  'idsede',
  'codUtility',
];

/** Contract lines, loaded page by page. */
export class ContractsDataSource extends PagedDataSource<SupplyRow> {
  constructor(
    service: ContrattiService,
    query: () => Omit<ContrattiQuery, 'properties'>,
    pageSize: () => number,
  ) {
    super(
      (page) =>
        service.getContratti<SupplyRow>({
          ...query(),
          ...page,
          properties: PROPERTIES,
          disableCache: false,
        }),
      pageSize,
    );
  }
}
