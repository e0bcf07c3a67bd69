import { HourlySlots } from '@vesk-front/misure-elettriche/models/misure';

/** A search for sent forecasts. An absent filter accepts all. */
export interface PrevisioniQuery {
  idPrevisione?: number;
  idAnagrafica?: readonly number[];
  /** Ids of the contacts who sent them. */
  idContattoUpload?: readonly number[];
  idSede?: readonly number[];
  /** Ids of the types of forecasts. Undefined as an id finds none. */
  idTipoPrevisione?: readonly (number | undefined)[];
  first?: number;
  offset?: number;
  sort?: string;
  properties: readonly string[];
  /** True asks the server even if the same query was answered before. */
  forceReload?: boolean;
}

/** A sent forecast. It has only the requested fields. */
export interface Previsione {
  iDPrevisione: number;
}

/** The layout of the hours in a template: below each other or side by side. */
export type ForecastTemplate = 'column' | 'table';

export interface ForecastTemplateRequest {
  idSede: number;
  From: Date;
  To: Date;
}

export interface ForecastText {
  forecastText: string;
  /** A further address that is told the outcome. */
  email: string | null;
}

export interface PrevisioniCurveFilters {
  from: Date;
  to: Date;
  idSedi: readonly number[];
  /** Ids of the customer records of these sites. */
  idAnagrafica: readonly number[];
}

export interface PrevisioniCurveGiorno {
  day: Date;
  measures?: HourlySlots;
}
