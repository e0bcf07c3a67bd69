import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, defer, map, of, switchMap } from 'rxjs';
import { toCapitalCase } from '@vesk-common/text/capital-case';
import { MODULES } from '@vesk-common/moduli/modules';
import { ModuliService } from '@vesk-common/moduli/providers/moduli.service';
import { StickersSelection } from '@vesk-common/tags/stickers-selection';
import { GraphQLOptions } from '@vesk-common/graphql/apollo-helper';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import {
  createStickersQueryParam,
  graphqlutils_prepareArg,
  graphqlutils_prepareArgArray,
  prepareGraphQLQuery,
  wholeNumber,
} from '@vesk-common/graphql/graph-ql-utils';
import { VeskResponse } from '@vesk-common/http/vesk-response';
import { $api } from '@vesk-common-root/api';
import { getIndirizzoFull, joinIndirizzo } from '../models/indirizzo-full';
import { SedeLettureEnergia, SedeLettureGas } from '../models/letture';
import { PuntoPrelievo } from '../models/punto-prelievo';
import { Sede, SedeRow } from '../models/sede';

const POINT_CODES = ['schedaTecnicaEeToday.pod', 'schedaTecnicaGasToday.pdr'];
const DEFAULT_PROPERTIES = ['idsede', 'idanagrafica', ...POINT_CODES];
const OWNER = 'idanagraficaNavigation.ragSoc';

/** Cached readings are ignored, because the server needs some minutes to add a new one. */
const FROM_SERVER: GraphQLOptions = { fetchPolicy: 'network-only' };

const GAS_PROPERTIES = ['idSede', 'data', 'lettura', 'origineDati'];
const ENERGY_PROPERTIES = [
  'idSede',
  'data',
  ...['Attiva', 'Reattiva', 'Potenza'].flatMap((register) =>
    [4, 1, 2, 3].map((band) => `lettura${register}F${band}`),
  ),
  'origineDati',
];

/** The customer's sites and their meter readings. */
@Injectable({ providedIn: 'root' })
export class SediService {
  private readonly http = inject(AuthHttpService);
  private readonly moduli = inject(ModuliService);

  get(
    idAnagrafiche: readonly number[] | null | undefined,
    tipiSede: readonly number[] | null | undefined,
    properties: readonly string[],
    stickers?: StickersSelection | null,
    autoproduttoreOnly = false,
  ): Observable<SedeRow[]> {
    if (!idAnagrafiche?.length) {
      return of([]);
    }
    return defer(() => {
      const args = [
        graphqlutils_prepareArgArray('idanagrafica', idAnagrafiche.map(String)),
        tipiSede?.length && graphqlutils_prepareArg('idtipiSede', tipiSede.map(wholeNumber).join()),
        autoproduttoreOnly && 'isAutoproduttore: true',
        graphqlutils_prepareArg('bitMask', createStickersQueryParam(stickers)),
      ];
      return this.query<Sede>(args.filter(Boolean).join(', '), selectionOf(properties));
    }).pipe(map((sedi) => sedi.map((sede) => toRow(sede, properties))));
  }

  getDettaglio(idsede: number, properties: readonly string[], options?: GraphQLOptions): Observable<Sede> {
    return this.queryOne<Sede>(idsede, selectionOf(properties), options).pipe(
      map((sede) => {
        if (!sede) {
          throw new HttpErrorResponse({ status: 404, statusText: `There is no site ${idsede}.` });
        }
        return { ...sede, podpdr: getPodPdr(sede) };
      }),
    );
  }

  getPuntiPrelievo(idAnagrafiche: readonly number[] | null | undefined): Observable<PuntoPrelievo[]> {
    if (!idAnagrafiche?.length) {
      return of([]);
    }
    const body = { idAnagrafica: [...new Set(idAnagrafiche)] };
    return this.http
      .post<VeskResponse<PuntoPrelievo[]>>($api`misure/sedi`, body)
      .pipe(map(({ data }) => (data ?? []).map(toPuntoPrelievo)));
  }

  /** All readings of a gas meter, or the newest ones. Emits again when the feature module for readings changes. */
  getLettureGas(
    idsede: number,
    lastLetture?: number | null,
    letturaGasProperties: readonly string[] = [],
  ): Observable<SedeLettureGas | undefined> {
    return defer(() => {
      const selection = lettureOf('letturaGas', [...GAS_PROPERTIES, ...letturaGasProperties], lastLetture);
      const params = { idsede: wholeNumber(idsede), lastLetture };
      return this.moduli
        .isOn(MODULES.readingsService)
        .pipe(
          switchMap((on) =>
            on
              ? this.http
                  .get<VeskResponse<SedeLettureGas>>($api`lettura/gas/get`, { params })
                  .pipe(map(({ data }) => data))
              : this.queryOne<SedeLettureGas>(idsede, selection, FROM_SERVER),
          ),
        );
    });
  }

  getLettureEnergia(idsede: number, lastLetture?: number | null): Observable<SedeLettureEnergia | undefined> {
    return defer(() =>
      this.queryOne<SedeLettureEnergia>(
        idsede,
        lettureOf('letturaEne', ENERGY_PROPERTIES, lastLetture),
        FROM_SERVER,
      ),
    );
  }

  isSedeEE(sede?: Sede | null): boolean {
    return Boolean(sede?.schedaTecnicaEeToday);
  }

  unitOfMeasurement(sede?: Sede | null): string {
    return this.isSedeEE(sede) ? 'kWh' : 'smc';
  }

  private queryOne<T>(
    idsede: number,
    selection: string,
    options?: GraphQLOptions,
  ): Observable<T | undefined> {
    return defer(() => this.query<T>(`idsede: ${wholeNumber(idsede)}`, selection, options)).pipe(
      map(([site]) => site),
    );
  }

  private query<T>(args: string, selection: string, options?: GraphQLOptions): Observable<T[]> {
    return this.http.query(
      `{ sedi(${args}) {${selection} } }`,
      null,
      ({ sedi }: { sedi: T[] }) => sedi,
      options,
    );
  }
}

function selectionOf(properties: readonly string[]): string {
  return prepareGraphQLQuery([...DEFAULT_PROPERTIES, ...properties]);
}

function lettureOf(field: string, properties: readonly string[], count?: number | null): string {
  const newest = wholeNumber(count ?? 0) > 0 ? `(first: ${count}, sort: "data desc")` : '';
  return ` ${field}${newest} {${prepareGraphQLQuery(properties)} }`;
}

/** A site with a technical sheet for electricity has no PDR, even if its POD is missing. */
function getPodPdr({ schedaTecnicaEeToday, schedaTecnicaGasToday }: Sede): string | null {
  return (schedaTecnicaEeToday ? schedaTecnicaEeToday.pod : schedaTecnicaGasToday?.pdr) ?? null;
}

/** Changes the site in place, because there may be thousands. */
function toRow(sede: Sede, properties: readonly string[]): SedeRow {
  const hasFullAddress = ['indirizzo', 'localita', 'provincia'].every((name) => properties.includes(name));
  sede.indirizzo = toCapitalCase(sede.indirizzo);
  sede.localita = toCapitalCase(sede.localita);
  return Object.assign(sede, {
    ...(hasFullAddress && { cap: sede.cap ?? '', indirizzoFull: joinIndirizzo(sede) }),
    listTipiSede: sede.idtipiSede ? sede.idtipiSede.split(',').map(Number) : [],
    podpdr: getPodPdr(sede),
    ...(properties.includes(OWNER) && { [OWNER]: sede.idanagraficaNavigation?.ragSoc ?? null }),
  });
}

function toPuntoPrelievo(point: PuntoPrelievo): PuntoPrelievo {
  return {
    ...point,
    indirizzo: toCapitalCase(point.indirizzo),
    localita: toCapitalCase(point.localita),
    indirizzoFull: getIndirizzoFull(point),
    [OWNER]: point.ragSocAnagrafica,
  };
}
