import { Injectable } from '@angular/core';
import { MatPaginatorIntl } from '@angular/material/paginator';

@Injectable({ providedIn: 'root' })
export class IntlPaginatorService extends MatPaginatorIntl {
  override itemsPerPageLabel = 'Elementi per pagina';
  override firstPageLabel = 'Prima pagina';
  override lastPageLabel = 'Ultima pagina';
  override nextPageLabel = 'Pagina successiva';
  override previousPageLabel = 'Pagina precedente';

  override getRangeLabel = (page: number, pageSize: number, length: number): string => {
    const start = page * pageSize;
    return length && pageSize
      ? `${start + 1} - ${start < length ? Math.min(start + pageSize, length) : start + pageSize} di ${length}`
      : `0 di ${length}`;
  };
}
