import { isObservable, map, startWith } from 'rxjs';
import { MisureConfig } from '@vesk-common/misure-elettriche';
import { Followed, Given, asFollowed } from '@vesk-common/loading/follow-selection';

/** What of the measures a page shows. */
export interface MisureShowConfig {
  chart?: boolean;
  table?: boolean;
  excelExportAction?: boolean;
  /** Lifts the limit of sites: of more than a view draws there is a spreadsheet. */
  massiveExportEnabled?: boolean;
  /** How many months ago the first period begins. */
  monthsBehind?: number | null;
  /** Whose points: 0 the current record's, 1 the other records', 2 all. */
  visibilitaEstesaCapogruppo?: number | null;
}

export enum MisureFiltersPeriod {
  DAYS = 'DAYS',
  MONTHS = 'MONTHS',
}

/** What a view asks of its filters. */
export interface MisureFiltersConfig {
  period: MisureFiltersPeriod;
  misureConfig: readonly MisureConfig[];
  monthsBehind: number | null;
}

export interface MisureFilters {
  dal: Date;
  al: Date;
  /** The data source. */
  idConfig: number;
  idSedi: number[];
  idAnagrafica: number[];
  massive?: boolean;
  /** Lays the hours out below each other, not beside. */
  exportInColumn?: boolean;
}

/** A value for each hour of a day. The last one is there on the day on which the clocks go back. */
export type HourlySlots = readonly (number | null)[] | null;

/** Replies name their points by POD. */
export type ByPod<T> = Readonly<Record<string, readonly T[]>>;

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

/** What was measured and what was expected, and how far they lie apart. */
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

/** A month by time bands. The lists hold the total first. */
export interface DatiFasceMese {
  month: Date;
  idTipoFascia: number | null;
  att?: readonly (number | null)[] | null;
  rea?: readonly (number | null)[] | null;
  potMax: number;
}
export type DatiFasce = ByPod<DatiFasceMese>;

/** A way to divide the hours of the week. */
export interface TipoFascia {
  idTipoFascia: number;
  descrizione: string;
  /** Names the places of the lists above; a place without a name isn't shown. */
  serie: readonly string[];
}

const orNone = <R>(reply: R | null) => (reply === null ? ({} as R) : reply);

/** For inputs that take replies. Null is the server's word for no measures at all, and what is there before the first. */
export function asMisure<T extends object>(): (given: Given<T>) => Followed<T> {
  const follow = asFollowed<T>();
  return (given) => follow(isObservable(given) ? given.pipe(startWith(null), map(orNone)) : orNone(given));
}

/** Views of one site read the first point alone. */
export const firstPoint = <T>(reply: ByPod<T> | undefined): readonly T[] =>
  Object.values(reply ?? {})[0] ?? [];
