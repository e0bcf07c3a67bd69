/*
 * Shows sites in a searchable table and hands the selection to its parent. Columns may be given as
 * a list or as an observable; both end in one signal, from which the table's configuration and the
 * question whether to show owners are derived. The narrow layout takes its texts from the site
 * records instead of the columns.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Observable, isObservable, of, switchMap } from 'rxjs';
import { DaloTableFulltextFilterComponent } from '@vesk-common/table/components/fulltext-filter/dalo-table-fulltext-filter.component';
import {
  MinimalTableColumn,
  createMinimalTableConfig,
} from '@vesk-common/table/components/vesk-dalo-table/models/vesk-dalo-table-config';
import { VeskDaloTableComponent } from '@vesk-common/table/components/vesk-dalo-table/vesk-dalo-table.component';
import { VeskTableColumnDirective } from '@vesk-common/table/directives/vesk-table-column.directive';
import { LoadedInput, LoadedValue, loaded, toLoadedValue } from '@vesk-common/loading/follow-selection';
import { isSameContent } from '@vesk-common/loading/same-content';

/** What the picker itself reads of a site or a measuring point. */
interface PickableSite {
  podpdr?: string | null;
  pod?: string | null;
  pdr?: string | null;
  indirizzoFull?: string;
  'idanagraficaNavigation.ragSoc'?: string | null;
}

/**
 * One flat key with a dot in it, not a path into a nested object. It has to equal the `prop` of
 * the owner's column, or narrow tables leave the owner out.
 */
const OWNER = 'idanagraficaNavigation.ragSoc';
const DEFAULT_COLUMNS = ['podpdr', 'indirizzo', 'cap', 'provincia'].map((prop) => ({ prop }));

/** Chooses the sites of a filter, and emits each change at once. */
@Component({
  selector: 'zel-sedi-picker, [zel-sedi-picker]',
  imports: [DaloTableFulltextFilterComponent, VeskDaloTableComponent, VeskTableColumnDirective],
  templateUrl: './sedi-picker.component.html',
  styles: `
    small {
      display: block;
      padding: 16px var(--vesk-table-side, 16px) 0;
      font: var(--mat-sys-body-small);
      color: var(--mat-sys-on-surface-variant);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SediPickerComponent<T extends PickableSite> {
  /**
   * Takes a plain list as well as a value that knows whether it is still loading. The filter panel
   * reads that state to hold back its button.
   */
  readonly sedi = input<LoadedValue<readonly T[]>, LoadedInput<readonly T[]>>(loaded(), {
    transform: toLoadedValue(),
  });
  /** Records of `sedi`. */
  readonly initialSelected = input<readonly T[]>([]);
  readonly columns = input<readonly MinimalTableColumn[] | Observable<readonly MinimalTableColumn[]>>(
    DEFAULT_COLUMNS,
  );
  /** 0: any number. */
  readonly selectionLimit = input(0);
  readonly onSubmit = output<T[]>();

  /**
   * A new observable replaces the one before, whose later values are then ignored. The signal
   * starts with no columns, even for a plain list, because `toObservable` emits from an effect.
   */
  private readonly currentColumns = toSignal(
    toObservable(this.columns).pipe(switchMap((columns) => (isObservable(columns) ? columns : of(columns)))),
    // Equal columns must not reset the sort order of the table.
    { initialValue: [], equal: isSameContent },
  );
  /**
   * Computed anew when the content of the columns changes, not when a parent merely passes an
   * equal list.
   */
  protected readonly tableConfiguration = computed(() => createMinimalTableConfig(this.currentColumns()));
  private readonly hasOwner = computed(() => this.currentColumns().some(({ prop }) => prop === OWNER));

  /** What a narrow table shows in one cell. */
  protected linesOf(site: PickableSite) {
    // The first code that is not empty counts: a site with no `podpdr` and no `pod` but with the
    // `pdr` "P0" shows "P0". The owner is `false` without its column.
    return {
      code: site.podpdr || site.pod || site.pdr,
      address: site.indirizzoFull,
      owner: this.hasOwner() && site[OWNER],
    };
  }
}
