import { Directive, computed, inject, input } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import type { VeskDaloRowDetailConfig } from '../table/components/vesk-dalo-table/models/vesk-dalo-table-config';
import { VeskDaloTableComponent } from '../table/components/vesk-dalo-table/vesk-dalo-table.component';

/** Tells a page what the open rows of a table list: values, and beside them actions. */
@Directive({ selector: '[veskRowDetail]', exportAs: 'veskRowDetail' })
export class VeskDaloRowDetailDirective {
  /** The columns' groups. An open row lists its columns one after the other, whatever they say. */
  readonly config = input<VeskDaloRowDetailConfig>(undefined, { alias: 'veskRowDetail' });

  private readonly table = inject(VeskDaloTableComponent, { self: true });

  readonly contexts$ = toObservable(computed(() => this.table.columns().detail));
}
