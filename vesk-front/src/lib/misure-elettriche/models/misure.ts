import { isObservable, map } from 'rxjs';
import { MisureConfig } from '@vesk-common/misure-elettriche';
import { LoadedValue, LoadedInput, toLoadedValue } from '@vesk-common/loading/follow-selection';

/** The parts that a page shows. */
export interface MisureShowConfig {
  chart?: boolean;
  table?: boolean;
  excelExportAction?: boolean;
  /** True removes the limit of sites. For more sites than a chart can show, there is only a spreadsheet. */
  massiveExportEnabled?: boolean;
  /** The number of months before today at which the first period begins. */
  monthsBehind?: number | null;
  /** Whose points: 0 the current record's, 1 the other records', 2 all. */
  visibilitaEstesaCapogruppo?: number | null;
}

export enum MisureFiltersPeriod {
  DAYS = 'DAYS',
  MONTHS = 'MONTHS',
}

/** The settings of the filters. */
export interface MisureFiltersConfig {
  period: MisureFiltersPeriod;
  misureConfig: readonly MisureConfig[];
  monthsBehind?: number | null;
}

export interface MisureFilters {
  dal: Date;
  al: Date;
  /** The id of the data source. */
  idConfig: number;
  idSedi: number[];
  idAnagrafica: number[];
  massive?: boolean;
  /** True puts the hours below each other, false side by side. */
  exportInColumn?: boolean;
}

/** A value for each hour of a day. The 25th exists only on the day when the clocks go back. */
export type HourlySlots = readonly (number | null)[] | null;

/** The server's answer: a list for each withdrawal point, by POD. Null means that the point has no measures. */
export type ByPod<T> = Readonly<Record<string, readonly T[] | null>>;

export interface DatiCurveGiorno {
  day: Date;
  measures: HourlySlots;
}
export type DatiCurve = ByPod<DatiCurveGiorno>;

/** Active and reactive energy, and the power factor. */
export interface DatiCosPhiGiorno {
  day: Date;
  measures: HourlySlots;
  rea: HourlySlots;
  cos: HourlySlots;
}
export type DatiCosPhi = ByPod<DatiCosPhiGiorno>;

/** Measured and expected energy, and their difference. */
export interface DatiSbilancioGiorno {
  day: Date;
  measures: HourlySlots;
  prev: HourlySlots;
  sbilancio: HourlySlots;
  sbilancioPerc: HourlySlots;
  totMeasures: number;
  totPrev: number;
  totSbilancio: number;
  totSbilancioPerc: number;
}
export type DatiSbilancio = ByPod<DatiSbilancioGiorno>;

/** A month by time bands. The first value of each list is the total. */
export interface DatiFasceMese {
  month: Date;
  idTipoFascia?: number | null;
  att?: readonly (number | null)[] | null;
  rea?: readonly (number | null)[] | null;
  potMax?: number | null;
}
export type DatiFasce = ByPod<DatiFasceMese>;

/** A type of time bands. */
export interface TipoFascia {
  idTipoFascia: number;
  descrizione: string;
  /** The names of the values in the lists of `DatiFasceMese`. Values without a name aren't shown. */
  serie: readonly string[];
}

const orNone = <R>(reply: R | null) => (reply === null ? ({} as R) : reply);

/** A transform for inputs. Null means no measures. A stream without a value yet means that nothing was requested. */
export function asMisure<T extends object>(): (given: LoadedInput<T>) => LoadedValue<T> {
  const follow = toLoadedValue<T>(false);
  return (given) => follow(isObservable(given) ? given.pipe(map(orNone)) : orNone(given));
}

/** A transform for the input of the types of time bands. Null means that there are no types. */
export function asTipiFasce() {
  const follow = toLoadedValue<readonly TipoFascia[]>();
  return (given: LoadedInput<readonly TipoFascia[]>) => follow(given ?? []);
}

/** The data of the first withdrawal point, for views of a single site. */
export const firstPoint = <T>(reply: ByPod<T> | undefined): readonly T[] =>
  Object.values(reply ?? {})[0] ?? [];
