import { VALUES } from '@vesk-common/pipes';
import { TableConfig } from '../../table/models/table-config';
import { TableSourceColumn } from '../../table/models/table-source-config';

type ColumnConfig = NonNullable<TableConfig['columns']>[number];

/** Prefix of the names of all columns that are made here. */
export const MISURE_FIELD_REF_PREFIX = 'V_';

/** The day on which the clocks go back has 25 hours. */
const HOURS = 25;

const twoDigits = (number: number) => String(number).padStart(2, '0');
const hours = Array.from({ length: HOURS }, (_, hour) => ({
  fieldRef: MISURE_FIELD_REF_PREFIX + twoDigits(hour),
  label: String(hour + 1),
}));
const quarters = Array.from({ length: HOURS * 4 }, (_, quarter) => {
  const [hour, minute] = [Math.floor(quarter / 4), (quarter % 4) * 15].map(twoDigits);
  return { fieldRef: MISURE_FIELD_REF_PREFIX + hour + minute, label: `${hour}:${minute}` };
});

type Slots = typeof hours;

const sourceColumns = (slots: Slots): TableSourceColumn[] =>
  slots.map((slot) => ({ ...slot, prop: slot.fieldRef, pipe: VALUES.exact, groupId: 'misura' }));

const columnConfigs = (slots: Slots, base: ColumnConfig): ColumnConfig[] =>
  slots.map(({ fieldRef }, index) => {
    const { largeView, mediumView, smallView, xsmallView } = base;
    return { fieldRef, largeView, mediumView, smallView, xsmallView, uid: uidOf(base, index) };
  });

/** A column for each hour of a day. */
export const tblSrcHH = () => sourceColumns(hours);
export const tblCfgHH = (base: ColumnConfig) => columnConfigs(hours, base);

/** A column for each quarter of an hour. */
export const tblSrcQ = () => sourceColumns(quarters);
export const tblCfgQ = (base: ColumnConfig) => columnConfigs(quarters, base);

/** A column for each time band. The first value of a row's array is the total, which has no column here. */
export function tblSrcTipoFascia(base: TableSourceColumn, names: readonly BandName[]): TableSourceColumn[] {
  const unit = base.fieldRef === 'attiva' ? 'kWh' : 'kVarh';
  return bandsOf(names).map((band) => ({
    ...base,
    fieldRef: bandRef(base, band),
    label: `${names[band]} (${unit})`,
    entry: band,
    // Tables give the entry, and pages that call the format themselves give the whole array.
    pipe: {
      transform: (value) => VALUES.energy.transform(Array.isArray(value) ? value[band] : value),
    },
  }));
}

export function tblCfgTipoFascia(base: ColumnConfig, names: readonly BandName[]): ColumnConfig[] {
  return bandsOf(names).map((band) => ({
    ...base,
    fieldRef: bandRef(base, band),
    uid: uidOf(base, band),
  }));
}

type BandName = string | null | undefined;

/** Indexes of the bands that have a name. */
function bandsOf(names: readonly BandName[]): number[] {
  return [...names.keys()].filter((index) => index > 0 && names[index]);
}

const bandRef = ({ fieldRef }: { fieldRef: string }, band: number) =>
  `${MISURE_FIELD_REF_PREFIX}${fieldRef}${band}`;

const uidOf = ({ uid }: ColumnConfig, index: number) => (uid === undefined ? uid : uid * index);
