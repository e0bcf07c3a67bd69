/*
 * Build the settings with which a linked-items list turns chosen ids into rows. The rows are
 * filtered from the given stream, so they follow its order and not that of the choice, refresh
 * when it emits, and leave out an id that it doesn't have.
 */
import { Observable, map } from 'rxjs';
import type { LinkedItemsConfig } from '@vesk-common/linked-items/linked-items.component';

export function getReclamiSediLIConfig<T extends { idsede: number }>(
  sites: Observable<readonly T[]>,
): LinkedItemsConfig<readonly number[], T> {
  return {
    itemsFactory: (ids) => sites.pipe(map((all) => all.filter(({ idsede }) => ids.includes(idsede)))),
    emptyState: { selectItemsLabel: 'SELEZIONA UNA SEDE', noItemsLabel: 'NESSUNA SEDE SELEZIONATA' },
  };
}

export function getReclamiFattureLIConfig<T extends { idfattura: number }>(
  invoices: Observable<readonly T[]>,
): LinkedItemsConfig<readonly number[], T> {
  return {
    itemsFactory: (ids) =>
      invoices.pipe(map((all) => all.filter(({ idfattura }) => ids.includes(idfattura)))),
    emptyState: { selectItemsLabel: 'SELEZIONA UNA FATTURA', noItemsLabel: 'NESSUNA FATTURA SELEZIONATA' },
  };
}
