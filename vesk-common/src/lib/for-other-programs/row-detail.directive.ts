import { Directive, computed, inject, input } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import type { VeskDaloRowDetailConfig } from '../table/components/vesk-dalo-table/models/vesk-dalo-table-config';
import { VeskDaloTableComponent } from '../table/components/vesk-dalo-table/vesk-dalo-table.component';

/** Gives a page the columns that the details of a table's rows show. */
@Directive({ selector: '[veskRowDetail]', exportAs: 'veskRowDetail' })
export class VeskDaloRowDetailDirective {
  /** Has no effect, because details show their columns without groups. Pages may still set it. */
  readonly config = input<VeskDaloRowDetailConfig>(undefined, { alias: 'veskRowDetail' });

  private readonly table = inject(VeskDaloTableComponent, { self: true });

  readonly contexts$ = toObservable(computed(() => this.table.columns().detail));
}
