import { Fattura } from '@vesk-front/fatturazione/models/fattura';
import { FattureQuery } from '@vesk-front/fatturazione/models/fatture-query';
import { FattureService } from '@vesk-front/fatturazione/services/fatture.service';
import { PagedDataSource } from '../../common/paged-data-source';

/** What cards and rows show of an invoice, and what its page needs. */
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

/** The invoices that a query finds, page by page; the newest first when it names no order. */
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
