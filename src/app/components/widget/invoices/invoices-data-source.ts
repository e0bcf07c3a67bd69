import { Fattura } from '@vesk-front/fatturazione/models/fattura';
import { FattureQuery } from '@vesk-front/fatturazione/models/fatture-query';
import { FattureService } from '@vesk-front/fatturazione/services/fatture.service';
import { PagedDataSource } from '../../common/paged-data-source';

export const INVOICE_PROPERTIES = [
  'idfattura',
  'numeroDoc',
  'numeroFattura',
  'codUtility',
  'dataEmissione',
  'dataScadenza',
  'hasPdftestata',
  'hasPdfdettaglio',
  'importo',
  'pagamentoOnlineAbilitato',
  'totaleApagare',
  'statoPagamento',
  'codiceStatoPagamento',
  'compDal',
  'compAl',
];

/** Invoices, loaded page by page. The newest come first if the query has no `sort`. */
export class InvoicesDataSource extends PagedDataSource<Fattura> {
  constructor(service: FattureService, query: () => FattureQuery) {
    super(
      (page) => {
        const { sort, ...filters } = query();
        return service.get({ ...filters, ...page, sort: sort || 'dataEmissione desc' });
      },
      () => 100,
    );
  }
}
