/*
 * Checks how a screen's configuration and a table's source are merged into the inputs of a table.
 * The source says which columns and actions exist, and the screen picks, orders and overrides
 * them. The other cases cover page sizes, columns filled in at run time, lists without a source
 * and the initial sort.
 */
import {
  TableConfig,
  TableSourceConfig,
  createMinimalTableConfig,
  createTableConfig,
  getSortsFromConfig,
  getTableActionLink,
  patchTableAbstractConfigurations,
  tableSource,
} from '@vesk-common/table';

/**
 * `due` reads a property that differs from its key, so a mix-up of `id` and `prop` shows in the
 * results below.
 */
const source = tableSource({
  tableId: '[test] table',
  groups: [
    {
      groupId: 'main',
      label: 'Dati',
      columns: {
        name: { label: 'Nome', searchable: true, sortable: true },
        hours: { label: 'Ore', abstract: true },
        due: { label: 'Scadenza', prop: 'dataScadenza' },
      },
    },
  ],
  actions: { open: { prop: 'id', label: 'Apri', hasLink: true } },
});

it("merges the screen's configuration into the source", () => {
  const merged = createTableConfig(source, {
    title: 'Del video',
    defaultSortFieldRef: 'due',
    defaultSortOrder: 'DESC',
    columns: [
      { fieldRef: 'due', label: 'Entro', xsmallView: 2, smallView: 1, mediumView: 1, largeView: 1 },
      { fieldRef: 'unknown' },
      { fieldRef: 'name', sortable: false },
    ],
    actions: [{ actionRef: 'open', link: '/aperto' }],
  });

  // View 1 puts a column in the row and view 2 in the details. `name` sets no view, so it matches
  // neither in any width mode, though its id stays in `displayedColumns`.
  const nowhere = { xs: false, sm: false, md: false, lg: false };
  expect(merged.displayedColumns).toEqual(['due', 'name', 'open']);
  expect(merged.columns).toMatchObject([
    {
      id: 'due',
      prop: 'dataScadenza',
      label: 'Entro',
      startSort: 'desc',
      responsive: { xs: false, sm: true, md: true, lg: true },
      detailResponsive: { ...nowhere, xs: true },
      detailContext: '',
    },
    { id: 'name', label: 'Nome', sortable: false, searchable: true, startSort: '', responsive: nowhere },
    { id: 'open', prop: 'id', link: '/aperto', detailContext: 'side' },
  ]);
  expect(merged.title).toBe('Del video');
  expect(merged.rowDetail).toEqual({ categorize: false, groups: source.groups });
  expect(getTableActionLink(merged, 'open')).toBe('/aperto');
  expect(getTableActionLink(merged, 'close')).toBeUndefined();
  // A title in the source wins over the screen's title.
  expect(createTableConfig({ ...source, title: 'Della fonte' }, { title: 'Del video' }).title).toBe(
    'Della fonte',
  );
  expect(createTableConfig(source)).toMatchObject({ pageSize: 10, columns: [] });
  // A source without columns and actions knows no reference, so what the screen lists is filtered
  // out instead of failing.
  const { columns, actions, ...empty } = source;
  expect(createTableConfig(empty as TableSourceConfig, { columns, actions }).columns).toEqual([]);
});

// The nearest size gives way: 13 lies above 12.5, the middle of 10 and 15, so it replaces 15. 20
// is exactly between 15 and 25 and replaces the smaller. 100 is beyond the list and replaces 50,
// while 0 changes nothing.
it.each([
  [0, [5, 10, 15, 25, 50]],
  [7, [7, 10, 15, 25, 50]],
  [8, [5, 8, 15, 25, 50]],
  [13, [5, 10, 13, 25, 50]],
  [20, [5, 10, 20, 25, 50]],
  [30, [5, 10, 15, 30, 50]],
  [40, [5, 10, 15, 25, 40]],
  [100, [5, 10, 15, 25, 100]],
])('offers the configured page size %i among the others', (rowsPerPage, pageModes) => {
  expect(createTableConfig(source, { rowsPerPage })).toMatchObject({ pageSize: rowsPerPage, pageModes });
});

// Patching changes both arguments in place: `hours` gives way to `h1` and `h2` at its own position
// in each.
it('replaces a placeholder by the columns that are known at run time', () => {
  const copy = { ...source };
  const config: TableConfig = { columns: [{ fieldRef: 'hours' }, { fieldRef: 'name' }] };
  patchTableAbstractConfigurations(copy, config, {
    hours: {
      source: ['h1', 'h2'].map((prop) => ({ fieldRef: prop, prop, label: prop, groupId: 'main' })),
      config: [{ fieldRef: 'h1' }, { fieldRef: 'h2' }],
    },
  });
  expect(copy.columns.map(({ fieldRef }) => fieldRef)).toEqual(['name', 'h1', 'h2', 'due']);
  expect(createTableConfig(copy, config).displayedColumns).toEqual(['h1', 'h2', 'name']);
  // The copy is shallow, so the source keeps its three columns because the patch gives the copy a
  // new array.
  expect(source.columns).toHaveLength(3);
});

it('names the columns of a list without a source', () => {
  const { columns, displayedColumns } = createMinimalTableConfig([
    { prop: 'dataEmissione' },
    { prop: 'indirizzo', id: 'via', name: 'Via', sortable: false },
  ]);
  expect(displayedColumns).toEqual(['dataEmissione', 'via']);
  expect(columns).toMatchObject([
    { label: 'Data Emissione', sortable: true, searchable: true },
    { label: 'Via', sortable: false, searchable: true },
  ]);
});

it.each([
  ['ASC', 'asc'],
  [undefined, 'desc'],
])('reads the start sort with the order %s', (defaultSortOrder, dir) => {
  expect(getSortsFromConfig({ defaultSortFieldRef: 'due', defaultSortOrder }, source)).toEqual([
    { prop: 'dataScadenza', dir },
  ]);
  // `open` is an action, not a column, so it gives no sort.
  expect(getSortsFromConfig({ defaultSortFieldRef: 'open', defaultSortOrder }, source)).toEqual([]);
});
