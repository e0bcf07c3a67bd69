import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  Directive,
  ElementRef,
  afterRenderEffect,
  booleanAttribute,
  computed,
  contentChildren,
  inject,
  input,
  linkedSignal,
  numberAttribute,
  signal,
  viewChild,
} from '@angular/core';
import { outputFromObservable, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButtonModule } from '@angular/material/button';
import { MAT_CHECKBOX_DEFAULT_OPTIONS, MatCheckboxModule } from '@angular/material/checkbox';
import { MatIconModule } from '@angular/material/icon';
import { MatPaginatorIntl, MatPaginatorModule } from '@angular/material/paginator';
import { MatSortModule, Sort } from '@angular/material/sort';
import { map, skip } from 'rxjs';
import { RowPages } from '@dalo/table/row-pages';
import { RowSelection } from '@dalo/table/row-selection';
import { sortRows } from '@dalo/table/sort-rows';
import { GRID_MODES, QorGridMode } from '@qor/grid/grid-settings';
import { QorResponsiveContainer } from '@qor/grid/responsive-container.directive';
import { letterScale } from '@qor/text/letter-scale';
import { EmptyStateComponent } from '../../../empty-state/empty-state.component';
import { LoadStateComponent } from '../../../loading/components/load-state/load-state.component';
import { StateMarkComponent } from '../../../state-mark/state-mark.component';
import { LoadedValue, LoadedInput, toLoadedValue, loaded } from '../../../loading/follow-selection';
import { VeskTableColumnDirective } from '../../directives/vesk-table-column.directive';
import { IntlPaginatorService } from '../../intl-paginator/intl-paginator.service';
import { VeskDaloRowDetailComponent } from '../vesk-dalo-rowdetail/vesk-dalo-rowdetail.component';
import { cellText, layOutColumns, searchRows, sortValue } from './columns';
import { VeskDaloTableColumn, VeskDaloTableConfig } from './models/vesk-dalo-table-config';

const MODES: readonly unknown[] = GRID_MODES;
/** In pixels. A press that moves less marks a text only by accident. */
const TREMBLE = 8;

/** Puts an element at the end of a table's header. */
@Directive({ selector: '[veskTableAction]', exportAs: 'veskTableAction' })
export class VeskDaloTableAction {}

/** A table of records. Columns without room go to the details, which each row can open. */
@Component({
  selector: 'vesk-dalo-table',
  imports: [
    EmptyStateComponent,
    LoadStateComponent,
    MatButtonModule,
    MatCheckboxModule,
    MatIconModule,
    MatPaginatorModule,
    MatSortModule,
    NgTemplateOutlet,
    StateMarkComponent,
    VeskDaloRowDetailComponent,
  ],
  templateUrl: './vesk-dalo-table.component.html',
  styleUrl: './vesk-dalo-table.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  hostDirectives: [QorResponsiveContainer],
  viewProviders: [
    { provide: MatPaginatorIntl, useExisting: IntlPaginatorService },
    // Checkboxes show the selection and don't change by themselves, because the limit may refuse a tap.
    { provide: MAT_CHECKBOX_DEFAULT_OPTIONS, useValue: { clickAction: 'noop' } },
  ],
  host: { class: 'vesk-dalo-table', '[class.vesk-dalo-table-one-column]': 'oneColumn()' },
})
export class VeskDaloTableComponent<T extends object> {
  /** The rows. While they load, or when that has failed, the table says so. */
  readonly dataSet = input<LoadedValue<readonly T[]>, LoadedInput<readonly T[]>>(loaded(), {
    transform: toLoadedValue(),
  });
  /** Replaces the inputs below about columns, pages and empty tables. */
  readonly config = input<VeskDaloTableConfig>();
  readonly autoColumns = input<readonly VeskDaloTableColumn[]>([]);
  readonly displayColumns = input([], {
    transform: (ids: readonly string[] | string | null | undefined) =>
      typeof ids === 'string' ? ids.split(',') : (ids ?? []),
  });
  /** 0 or undefined: all rows at once. */
  readonly pageSize = input(10, { transform: numberAttribute });
  readonly pageModes = input<readonly number[]>([5, 10, 25, 50]);
  /** Has no effect. Embedding pages may still set it. */
  readonly hidePageSize = input(false, { transform: booleanAttribute });
  readonly multipleSort = input(false, { transform: booleanAttribute });
  readonly selectable = input(false, { transform: booleanAttribute });
  readonly selectionLimit = input<number | null>();
  /** True for tables that are only there to choose rows: a press anywhere in a row selects it. */
  readonly selectOnPress = input(false, { transform: booleanAttribute });
  readonly selected = input<readonly T[]>([]);
  readonly emptyState = input<string>();
  readonly emptyIcon = input('search_off');
  /** The widest mode in which the table has one column. */
  readonly oneColumnModeBreakpoint = input<QorGridMode | '' | null>();

  protected readonly settings = computed(
    (): Omit<VeskDaloTableConfig, 'rowDetail'> =>
      this.config() ?? {
        columns: [...this.autoColumns()],
        displayedColumns: [...this.displayColumns()],
        pageSize: this.pageSize(),
        pageModes: [...this.pageModes()],
        emptyState: this.emptyState(),
        oneColumnModeBreakpoint: this.oneColumnModeBreakpoint(),
      },
  );

  private readonly cellTemplates = contentChildren<VeskTableColumnDirective<never>>(VeskTableColumnDirective);
  private readonly mode = toSignal(inject(QorResponsiveContainer).mode$, { requireSync: true });
  protected readonly wide = computed(() => MODES.indexOf(this.mode()) >= MODES.indexOf('md'));
  private readonly frame = viewChild.required<ElementRef<HTMLElement>>('frame');
  /** True when the columns of a phone have no room only because of the customer's larger letters. */
  private readonly isCrowded = linkedSignal({ source: this.mode, computation: () => false });
  protected readonly oneColumn = computed(() => {
    const widest = MODES.indexOf(this.settings().oneColumnModeBreakpoint);
    return this.isCrowded() || (widest >= 0 && MODES.indexOf(this.mode()) <= widest);
  });

  protected readonly rows = computed(() => this.dataSet().value() ?? []);

  readonly columns = computed(() =>
    layOutColumns(
      this.mode(),
      this.settings().displayedColumns,
      this.settings().columns,
      this.cellTemplates(),
      this.rows(),
    ),
  );

  /** The first column with a label, which names the row. */
  protected readonly name = computed(() => this.columns().row.find(({ label }) => label));

  /** Set by a search field in the table's header. */
  readonly searchText = signal('');
  readonly searchable = computed(() => this.settings().columns.some(({ searchable }) => searchable));
  private readonly found = computed(() =>
    searchRows(this.rows(), this.settings().columns, this.searchText()),
  );

  /** The first sort decides. The next ones order rows that are equal in it. */
  protected readonly sorts = linkedSignal<Sort[]>(() =>
    this.settings().columns.flatMap(({ id, startSort }) =>
      startSort ? { active: id, direction: startSort } : [],
    ),
  );
  protected readonly sorted = computed(() => {
    const orders = this.sorts().flatMap(({ active, direction }) => {
      const column = this.settings().columns.find(({ id }) => id === active);
      return column && direction ? { direction, valueOf: (row: T) => sortValue(column, row) } : [];
    });
    return sortRows(this.found(), orders);
  });

  protected readonly pages = new RowPages(
    this.sorted,
    () => this.settings().pageSize ?? 0,
    () => this.settings().pageModes,
    this.wide,
    this.searchText,
  );

  readonly selection = new RowSelection(() => ({
    rows: this.rows(),
    chosen: this.selected(),
    limit: this.selectionLimit(),
  }));
  readonly selectRows = outputFromObservable(
    toObservable(this.selection.rows).pipe(
      skip(1),
      map((rows) => [...rows]),
    ),
  );

  /** The `mousedown` event of the latest press on a row. */
  private pressStart?: MouseEvent;

  protected readonly openRows = signal<readonly T[]>([]);
  protected readonly cellText = cellText;
  /** Texts such as an IBAN or a mail address may break anywhere, because a phone has no room for them on one line. */
  protected readonly isCode = (text: string) => /\S{20}/.test(text);
  /** Long texts may take a second line. */
  protected readonly isLong = (text: string) => text.length > 24;

  constructor() {
    afterRenderEffect(() => {
      this.columns();
      this.pages.rows();
      const { clientWidth, scrollWidth } = this.frame().nativeElement;
      if (!this.wide() && scrollWidth > clientWidth && scrollWidth <= clientWidth * letterScale()) {
        this.isCrowded.set(true);
      }
    });
  }

  clearSelection(): void {
    this.selection.clear();
  }

  protected sort(sort: Sort): void {
    const earlier = this.multipleSort() ? this.sorts().filter(({ active }) => active !== sort.active) : [];
    this.sorts.set([sort, ...earlier]);
  }

  /** Unmarks an earlier text, so that `pressRow` finds only what this press has marked. The right button keeps it. */
  protected beginPress(press: MouseEvent): void {
    this.pressStart = press;
    if (press.button === 0) {
      getSelection()?.removeAllRanges();
    }
  }

  /** Selects the row or opens its details, unless the customer used a control in it or marked a text to copy. */
  protected pressRow(row: T, press: MouseEvent): void {
    const isOnControl = (press.target as Element).closest('a, button, input, label, mat-checkbox');
    const isDoubleClick = press.detail > 1;
    const { clientX, clientY } = this.pressStart ?? press;
    const hasMoved = Math.hypot(press.clientX - clientX, press.clientY - clientY) > TREMBLE;
    const hasMarkedText = hasMoved && getSelection()?.type === 'Range';
    if (isOnControl || isDoubleClick || hasMarkedText) {
      return;
    }
    if (this.selectOnPress()) {
      this.selection.toggle(row);
    } else if (this.columns().hasDetails) {
      this.toggle(row);
    }
  }

  protected toggle(row: T): void {
    this.openRows.update((open) =>
      open.includes(row) ? open.filter((other) => other !== row) : [...open, row],
    );
  }
}
