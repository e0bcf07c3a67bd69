/*
 * Runs the table inside a small host component, together with its search field and a cell
 * template, and checks what a customer sees and can press. `show` sets a width and creates the
 * host, and must come first in a test because the other helpers read the shared `fixture` and
 * `list`. Tests then change the host's signals or press elements, and read the rows back from the
 * DOM. A width of 390 stands for a phone and 1100 for a wide screen.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { QorGridService } from '@qor/grid/grid.service';
import { VeskTableColumnDirective } from '../../directives/vesk-table-column.directive';
import { TableConfig } from '../../models/table-config';
import { tableSource } from '../../models/table-source-config';
import { DaloTableFulltextFilterComponent } from '../fulltext-filter/dalo-table-fulltext-filter.component';
import { createTableConfig } from './models/vesk-dalo-table-config';
import { VeskDaloTableComponent } from './vesk-dalo-table.component';

interface Bill {
  number: number;
  'owner.name': string;
  state: string | null;
}

/**
 * `owner.name` is one key with a dot in it, not a nested object. `number` is not searchable, which
 * the search tests rely on.
 */
const source = tableSource({
  tableId: '[test] bills',
  groups: [
    {
      groupId: 'bill',
      label: 'Bolletta',
      columns: {
        number: { label: 'Numero', sortable: true },
        owner: { label: 'Intestatario', prop: 'owner.name', searchable: true, sortable: true },
        state: {
          label: 'Stato',
          pipe: { transform: (state) => (state === 'P' ? 'Pagata' : 'Da pagare') },
          searchable: true,
        },
      },
    },
  ],
  actions: { pay: { prop: 'number', label: 'Paga' } },
});

const everywhere = { xsmallView: 1, smallView: 1, mediumView: 1, largeView: 1 };
/**
 * Below the medium width these columns move from the row (1) to its details (2).
 */
const inDetail = { ...everywhere, xsmallView: 2, smallView: 2 };
const config: TableConfig = {
  defaultSortFieldRef: 'number',
  defaultSortOrder: 'DESC',
  columns: [
    { fieldRef: 'number', ...everywhere },
    { fieldRef: 'owner', ...everywhere },
    { fieldRef: 'state', ...inDetail },
  ],
  actions: [{ actionRef: 'pay', ...inDetail }],
};

/**
 * Odd numbers belong to Bianchi and even ones to Rossi. The state is null for 1, 4, 7 and so on,
 * which the pipe shows as "Da pagare".
 */
const bills = (count: number): Bill[] =>
  Array.from({ length: count }, (_, index) => ({
    number: index + 1,
    'owner.name': index % 2 ? 'Rossi' : 'Bianchi',
    state: index % 3 ? 'P' : null,
  }));

@Component({
  imports: [DaloTableFulltextFilterComponent, VeskDaloTableComponent, VeskTableColumnDirective],
  template: `
    <vesk-dalo-table
      [multipleSort]="true"
      [selectable]="selectable()"
      [selectOnPress]="selectOnPress()"
      [selectionLimit]="2"
      [dataSet]="rows()"
      [autoColumns]="config().columns"
      [displayColumns]="config().displayedColumns"
      [pageSize]="config().pageSize"
      [pageModes]="config().pageModes"
      [emptyState]="config().emptyState"
      [oneColumnModeBreakpoint]="config().oneColumnModeBreakpoint"
      (selectRows)="selected.push($event)"
    >
      <vesk-dalo-table-ft-filter veskTableAction />
      <ng-template veskTableColumn="pay" [of]="rows()" let-row>paga {{ row.number }}</ng-template>
    </vesk-dalo-table>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class ListComponent {
  /**
   * With ten rows a page, 23 bills make two full pages and one of three.
   */
  readonly rows = signal(bills(23));
  readonly config = signal(createTableConfig(source, config));
  readonly selectable = signal(false);
  readonly selectOnPress = signal(false);
  readonly selected: Bill[][] = [];
}

let fixture: ComponentFixture<ListComponent>;
let list: ListComponent;

/**
 * Replacing the getter notifies nobody, so the service's event has to announce the new width.
 */
function widen(width: number): void {
  vi.spyOn(Element.prototype, 'clientWidth', 'get').mockReturnValue(width);
  TestBed.inject(QorGridService).SizeChanged.next();
  fixture.detectChanges();
}

/**
 * The width is set before the host is created, so that the first drawing already uses it.
 */
function show(width: number): void {
  vi.spyOn(Element.prototype, 'clientWidth', 'get').mockReturnValue(width);
  fixture = TestBed.createComponent(ListComponent);
  list = fixture.componentInstance;
  fixture.detectChanges();
}

/**
 * Queries the DOM afresh on each call, because sorting, paging and new data can replace the
 * elements.
 */
const all = (selector: string) => [...fixture.nativeElement.querySelectorAll(selector)] as HTMLElement[];
const texts = (selector: string) => all(selector).map(({ textContent }) => textContent.trim());
const numbers = () => texts('tbody td.number .value').map(Number);
const press = (selector: string, index = 0) => {
  all(selector)[index].click();
  fixture.detectChanges();
};
/**
 * Setting `value` from code fires no event, so the field's `input` event is sent by hand.
 */
const type = (text: string) => {
  const field = all('input[type=search]')[0] as HTMLInputElement;
  field.value = text;
  field.dispatchEvent(new Event('input'));
  fixture.detectChanges();
};

// The spies sit on `Element.prototype` and would otherwise carry their widths into later tests.
afterEach(() => vi.restoreAllMocks());

it('shows more rows on request on a phone, and columns without room in the details', () => {
  show(390);
  expect(texts('th')).toEqual(['Numero', 'Intestatario']);
  expect(numbers()).toEqual([23, 22, 21, 20, 19, 18, 17, 16, 15, 14]);

  // The second row is bill 22, whose state is null.
  press('[aria-label="Dettagli"]', 1);
  expect(texts('vesk-rowdetail dt')).toEqual(['Stato']);
  expect(texts('vesk-rowdetail dd')).toEqual(['Da pagare']);
  expect(texts('vesk-rowdetail .side')).toEqual(['paga 22']);

  // Ten rows grow to 15 and then to all 23, in line with the page sizes 10, 15 and 25.
  press('.more');
  expect(numbers()).toHaveLength(15);
  press('.more');
  expect(numbers()).toHaveLength(23);
  expect(all('.more, mat-paginator')).toEqual([]);
});

it('opens the details of a pressed row, but not while the customer marks a text or uses a link in the row', () => {
  show(390);
  const open = () => all('vesk-rowdetail').length;
  press('tbody .value');
  expect(open()).toBe(1);
  const text = all('tbody .value')[0];
  // The mouse goes down at 0 and the click comes at `distance`, with the text marked in between.
  // At 40 it counts as marking and the details stay as they are; at 2 it counts as a press and
  // toggles them.
  const mark = (distance: number) => {
    text.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
    getSelection()!.selectAllChildren(text);
    text.dispatchEvent(new MouseEvent('click', { bubbles: true, clientX: distance }));
    fixture.detectChanges();
  };
  mark(40);
  expect(open()).toBe(1);
  // A press on a text of two lines marks half of it when the hand moves a little.
  mark(2);
  expect(open()).toBe(0);
  mark(2);
  expect(open()).toBe(1);
  // The link lies inside the pressed text, so its click bubbles up to the row, which has to ignore
  // it.
  text.append(document.createElement('a'));
  press('tbody .value a');
  expect(open()).toBe(1);
  press('tbody .value');
  expect(open()).toBe(0);
});

it('selects a pressed row only in tables that are there to choose rows, and within the limit', () => {
  show(1100);
  list.selectable.set(true);
  fixture.detectChanges();
  press('tbody .value');
  expect(list.selected).toEqual([]);
  list.selectOnPress.set(true);
  fixture.detectChanges();
  const cell = (row: number) => press('tbody td.number .value', row);
  // The first two presses select 23 and 22. The third is refused at the limit of 2 and emits
  // nothing, and the fourth deselects 23.
  [0, 1, 2, 0].forEach(cell);
  expect(list.selected.map((rows) => rows.map(({ number }) => number))).toEqual([[23], [23, 22], [22]]);
  press('tbody input', 0);
  expect(list.selected.at(-1)).toHaveLength(2);
});

it('shows pages and every column on a wide screen', () => {
  show(1100);
  expect(texts('th')).toEqual(['Numero', 'Intestatario', 'Stato', 'Paga']);
  expect(all('[aria-label="Dettagli"]')).toEqual([]);
  expect(texts('.mat-mdc-paginator-range-label')).toEqual(['1 - 10 di 23']);

  press('[aria-label="Pagina successiva"]');
  press('[aria-label="Pagina successiva"]');
  expect(texts('.mat-mdc-paginator-range-label')).toEqual(['21 - 23 di 23']);
  expect(numbers()).toEqual([3, 2, 1]);

  // Twelve rows leave two pages, so the table falls back from the third page to the second.
  list.rows.set(bills(12));
  fixture.detectChanges();
  expect(numbers()).toEqual([2, 1]);

  // A narrow table has no page buttons, so it begins at the first row.
  widen(500);
  expect(numbers()).toEqual([12, 11, 10, 9, 8, 7, 6, 5, 4, 3]);
});

it('sorts by the column pressed last and keeps the order of the earlier ones', () => {
  show(390);
  // Needs no change detection of its own, because `press` runs it after the click.
  list.rows.set(bills(5));
  press('th', 1);
  // Bianchi's 5, 3, 1 come before Rossi's 4, 2, and the descending numbers from the configuration
  // still order each group. The second press reverses the owners but not the numbers.
  expect(numbers()).toEqual([5, 3, 1, 4, 2]);
  press('th', 1);
  expect(numbers()).toEqual([4, 2, 5, 3, 1]);
});

it('never reuses the row element of one record for another', () => {
  show(1100);
  const cells = () =>
    new Map(all('tbody tr').map((row) => [Number(row.querySelector('.value')?.textContent), row]));
  const newestFirst = cells();
  press('th', 1);
  const byOwner = cells();
  expect([...byOwner.keys()]).toEqual([23, 21, 19, 17, 15, 13, 11, 9, 7, 5]);
  // These five bills are on the first page in both orders, so their elements must be moved, not
  // drawn again.
  for (const number of [23, 21, 19, 17, 15]) {
    expect(byOwner.get(number)).toBe(newestFirst.get(number));
  }

  // The new bills have the same numbers but are new objects, so even equal content must get new
  // elements.
  list.rows.set(bills(23));
  fixture.detectChanges();
  const before = new Set([...newestFirst.values(), ...byOwner.values()]);
  expect([...cells().values()].filter((row) => before.has(row))).toEqual([]);
});

it('searches the texts of the searchable columns', () => {
  show(390);
  press('[aria-label="Cerca"]');
  type('rossi da pagare');
  // The words may match in different columns: these are the even numbers whose state is null.
  expect(numbers()).toEqual([22, 16, 10, 4]);

  type('23');
  expect(texts('zel-empty-state p')).toEqual(['Nessun elemento trovato.']);

  // Closing the field also clears the search, so the first ten rows return.
  press('[aria-label="Cerca"]');
  expect(numbers()).toHaveLength(10);

  list.config.set(createTableConfig(source, { columns: [{ fieldRef: 'number' }] }));
  fixture.detectChanges();
  expect(all('vesk-dalo-table-ft-filter')[0].hidden).toBe(true);
});

it('shows the first results of a search that begins on a later page', () => {
  show(1100);
  press('[aria-label="Pagina successiva"]');
  type('rossi');
  expect(numbers()).toEqual([22, 20, 18, 16, 14, 12, 10, 8, 6, 4]);

  press('[aria-label="Pagina successiva"]');
  // Rossi has eleven bills, so the second page holds just number 2. New data must keep both the
  // search and the page.
  list.rows.set(bills(23));
  fixture.detectChanges();
  expect(numbers()).toEqual([2]);
});

it('says that a table without a configuration is empty', () => {
  show(390);
  list.config.set(createTableConfig(source));
  list.rows.set([]);
  fixture.detectChanges();
  expect(texts('zel-empty-state p')).toEqual(['Nessun elemento trovato.']);
});

it('selects no more rows than the limit, and drops selected rows that are gone', () => {
  show(1100);
  list.selectable.set(true);
  fixture.detectChanges();
  const last = () => list.selected.at(-1)?.map(({ number }) => number);

  // Reads the header's checkbox and those of the first three rows. `indeterminate` is tested
  // first, because it describes the header when some rows are selected.
  const ticked = () =>
    (all('input[type=checkbox]') as HTMLInputElement[])
      .slice(0, 4)
      .map(({ checked, disabled, indeterminate }) =>
        indeterminate ? 'some' : checked ? 'yes' : disabled ? 'refused' : 'no',
      );

  // The header's checkbox selects from the top until the limit, so 21 is refused.
  press('thead input');
  expect(last()).toEqual([23, 22]);
  expect(ticked()).toEqual(['some', 'yes', 'yes', 'refused']);
  press('tbody input', 0);
  press('tbody input', 1);
  expect(ticked()).toEqual(['no', 'no', 'no', 'no']);
  press('tbody input', 0);
  press('tbody input', 2);
  expect(last()).toEqual([23, 21]);

  // Removing a selected row from the data must also emit the smaller selection.
  list.rows.update((rows) => rows.filter(({ number }) => number !== 23));
  fixture.detectChanges();
  expect(last()).toEqual([21]);
  expect(ticked()).toEqual(['some', 'no', 'yes', 'no']);
  const table = fixture.debugElement.children[0].componentInstance as VeskDaloTableComponent<Bill>;
  table.clearSelection();
  fixture.detectChanges();
  expect(last()).toEqual([]);
});

// The breakpoint `sm` includes the narrower modes and ends at 767 px. A page size of 0 shows all
// the rows without paging.
it.each([
  [479, true],
  [767, true],
  [768, false],
])('has one column up to the configured width: %i px', (width, oneColumn) => {
  show(width);
  list.config.set(
    createTableConfig(source, {
      ...config,
      oneColumnModeBreakpoint: 'sm',
      rowsPerPage: 0,
      emptyState: 'niente',
    }),
  );
  fixture.detectChanges();
  expect(all('.vesk-dalo-table-one-column')).toHaveLength(oneColumn ? 1 : 0);
  expect(numbers()).toHaveLength(23);
  expect(all('.more, mat-paginator')).toEqual([]);

  list.rows.set([]);
  fixture.detectChanges();
  expect(texts('zel-empty-state p')).toEqual(['niente']);
});

// Scaled back from 24 px to 16 px letters, 500 px become about 333 and fit into 390, so the
// letters are to blame. 900 px would still be 600, too wide at either size.
it.each([
  [16, 500, false],
  [24, 500, true],
  [24, 900, false],
])(
  'has one column on a phone when only larger letters make it too wide: letters of %i px, table of %i px',
  (size, width, oneColumn) => {
    vi.spyOn(Element.prototype, 'scrollWidth', 'get').mockReturnValue(width);
    document.documentElement.style.fontSize = `${size}px`;
    show(390);
    fixture.detectChanges();
    // The root element outlives the test, so its style is reset before the expectation, which
    // could fail and end the test.
    document.documentElement.style.fontSize = '';
    expect(all('.vesk-dalo-table-one-column')).toHaveLength(oneColumn ? 1 : 0);
  },
);
