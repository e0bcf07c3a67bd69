import { HourlySlots } from '@vesk-front/misure-elettriche/models/misure';

/** Which uploads to ask for, and what of each. A filter that is left out lets every upload through. */
export interface PrevisioniQuery {
  idPrevisione?: number;
  idAnagrafica?: readonly number[];
  /** Who sent them. */
  idContattoUpload?: readonly number[];
  idSede?: readonly number[];
  /** A type that isn't known stands for none at all. */
  idTipoPrevisione?: readonly (number | undefined)[];
  first?: number;
  offset?: number;
  sort?: string;
  properties: readonly string[];
  /** Ask the server even when the same query was answered before. */
  forceReload?: boolean;
}

/** A forecast that was sent. It has what was asked for. */
export interface Previsione {
  iDPrevisione: number;
}

/** How the hours of a template lie: below each other or side by side. */
export type ForecastTemplate = 'column' | 'table';

export interface ForecastTemplateRequest {
  idSede: number;
  From: Date;
  To: Date;
}

export interface ForecastText {
  forecastText: string;
  /** Told of the outcome too. */
  email: string | null;
}

export interface PrevisioniCurveFilters {
  from: Date;
  to: Date;
  idSedi: readonly number[];
  /** The records that own these sites. */
  idAnagrafica: readonly number[];
}

export interface PrevisioniCurveGiorno {
  day: Date;
  measures?: HourlySlots;
}
