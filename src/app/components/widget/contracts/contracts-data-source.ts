import { ContrattiQuery, ContrattiService } from '@vesk-front/contratto/services/contratti.service';
import { PagedDataSource } from '../../common/paged-data-source';
import { SupplyRow } from '../../../layout/components/fornitura/supply-row';

/** A contract line as the lists and cards show it. */
export interface ContractRow extends SupplyRow {
  idmacroStato: number | null;
  macroStato: string | null;
}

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

/** The contract lines of one customer record, page by page. */
export class ContractsDataSource extends PagedDataSource<ContractRow> {
  constructor(service: ContrattiService, query: Omit<ContrattiQuery, 'properties'>, pageSize = 10) {
    super(
      (page) =>
        service.getContratti<ContractRow>({
          ...query,
          ...page,
          properties: PROPERTIES,
          disableCache: false,
        }),
      pageSize,
    );
  }
}
