/*
 * Checks the generated measure columns in two steps: first the names, labels and ids that the
 * generators return, then the cells that a table makes from them. The second test follows the
 * order a screen needs: declare placeholder columns, generate the bands from them, patch source
 * and configuration, and build the table last.
 */
import { cellText, sortValue } from '../../table/components/vesk-dalo-table/columns';
import { createTableConfig } from '../../table/components/vesk-dalo-table/models/vesk-dalo-table-config';
import { patchTableAbstractConfigurations } from '../../table/models/table-config';
import { tableSource } from '../../table/models/table-source-config';
import { tblCfgHH, tblCfgQ, tblCfgTipoFascia, tblSrcHH, tblSrcQ, tblSrcTipoFascia } from './columns-gen';

/**
 * Reduces a long list to its length, first and last item, which is enough to catch a wrong count
 * or offset.
 */
const ends = <T>(columns: T[]) => [columns.length, columns[0], columns.at(-1)];

it('makes columns for the 25 hours of the longest day, or for their quarters', () => {
  const names = ({ fieldRef, label, prop, groupId }: ReturnType<typeof tblSrcHH>[number]) =>
    [fieldRef, prop, label, groupId].join();
  expect(ends(tblSrcHH().map(names))).toEqual([25, 'V_00,V_00,1,misura', 'V_24,V_24,25,misura']);
  expect(ends(tblSrcQ().map(names))).toEqual([
    100,
    'V_0000,V_0000,00:00,misura',
    'V_2445,V_2445,24:45,misura',
  ]);
  // Index 5 is hour 1 (5 / 4, rounded down) and minute 15 (5 % 4 = 1 quarter).
  expect(names(tblSrcQ()[5])).toBe('V_0115,V_0115,01:15,misura');

  // All five decimals must survive, because measures are shown exactly and not rounded.
  expect(cellText({ ...tblSrcHH()[0], id: 'V_00' }, { V_00: 1040.12345 })).toBe('1.040,12345');

  const views = { largeView: 1, mediumView: 1, smallView: 2, xsmallView: 0 };
  // `label` must not reach the generated configurations. The `uid` is multiplied by the index, so
  // 7 gives 0 for the first hour and 24 * 7 = 168 for the last.
  const base = { fieldRef: 'misure_orarie', label: 'Ore', uid: 7, ...views };
  expect(ends(tblCfgHH(base))).toEqual([
    25,
    { fieldRef: 'V_00', uid: 0, ...views },
    { fieldRef: 'V_24', uid: 168, ...views },
  ]);
  // Source and configuration must name the same columns in the same order, as `fieldRef` is what
  // links them.
  expect(tblCfgQ(base).map(({ fieldRef }) => fieldRef)).toEqual(tblSrcQ().map(({ fieldRef }) => fieldRef));
});

it("replaces the screen's placeholder by a column for each time band with a name", () => {
  const source = tableSource({
    tableId: '[test] bands',
    groups: [
      {
        groupId: 'energy',
        label: 'Energia',
        columns: {
          attiva: { label: 'Fasce', prop: 'att', abstract: true, sortable: true },
          reattiva: { label: 'Fasce', prop: 'rea', abstract: true },
        },
      },
    ],
  });
  // The order here is the reverse of the source's, and the table below follows this one. The
  // second column has no `uid`, which must stay undefined.
  const config = { columns: [{ fieldRef: 'reattiva', uid: 2 }, { fieldRef: 'attiva' }] };
  const [active, reactive] = source.columns;
  const [reactiveConfig, activeConfig] = config.columns;
  // Index 0 is the total and index 2 has no name, so columns arise for 1 and 3. They keep these
  // indexes, which also point into the row's array.
  const bands = ['Totale', 'F1', '', 'F3'];
  // Changes `source` and `config` in place, so `createTableConfig` must come after it.
  patchTableAbstractConfigurations(source, config, {
    attiva: { source: tblSrcTipoFascia(active, bands), config: tblCfgTipoFascia(activeConfig, bands) },
    reattiva: {
      source: tblSrcTipoFascia(reactive, ['Totale', 'Unica']),
      config: tblCfgTipoFascia(reactiveConfig, ['Totale', 'Unica']),
    },
  });

  const { columns } = createTableConfig(source, config);
  expect(columns.map(({ id, prop, label, sortable }) => [id, prop, label, sortable])).toEqual([
    ['V_reattiva1', 'rea', 'Unica (kVarh)', undefined],
    ['V_attiva1', 'att', 'F1 (kWh)', true],
    ['V_attiva3', 'att', 'F3 (kWh)', true],
  ]);
  // The columns are `reattiva1`, `attiva1` and `attiva3`. A null array, or one too short for the
  // band, gives an empty cell.
  const texts = (att: number[] | null) => columns.map((column) => cellText(column, { att, rea: null }));
  expect([texts([1100, 60, 0, 1040.5]), texts([100, 60]), texts(null)]).toEqual([
    ['', '60', '1.040,5'],
    ['', '60', ''],
    ['', '', ''],
  ]);
  // Sorting uses the number of the band, while the format below turns the whole array into the
  // text of that band.
  expect(sortValue(columns[1], { att: [100, 60.5] })).toBe(60.5);
  expect(columns[1].pipe?.transform([100, 60.5])).toBe('60,5');
  expect(tblSrcTipoFascia(active, ['Totale'])).toEqual([]);
});
