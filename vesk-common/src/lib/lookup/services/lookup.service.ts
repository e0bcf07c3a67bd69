/*
 * Fetches lists of options from paths under `lookup/` and hands them out as `LookupBase` arrays.
 * Most methods pass a path to `getLookupBaseData` or `getAuthLookupBaseData`, which differ in the
 * HTTP service they use; methods with query parameters or a context call the HTTP service
 * directly. Two lists are constants and need no request. The service keeps no answers, so a list
 * is requested again when a caller asks again. Provinces and address types are sorted here, and
 * the other lists keep the order in which they arrive.
 */
import { HttpContext } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, map, of } from 'rxjs';
import { LookupGroupDatiCatastali } from '@vesk-common/enums/dati-catastali/lookup-group-dati-catastali';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { HttpService } from '@vesk-common/http/http.service';
import { CALL_TIMEOUT } from '@vesk-common/http/server-calls';
import { VeskResponse, veskResponseData } from '@vesk-common/http/vesk-response';
import { $api } from '@vesk-common-root/api';
import { LookupBase } from '../models/lookup-base';

/**
 * Nothing is declared about an empty answer, so callers that need a fallback for it must add their
 * own.
 */
type Lookup = Observable<LookupBase[]>;

/** The server's lists of options. They are not cached. Other programs call the methods that have no caller here. */
@Injectable({ providedIn: 'root' })
export class LookupService {
  /** Kinds of document that a request type can have. */
  readonly tipiDocumento: readonly LookupBase[] = [
    { id: 'FS_DOWNLOAD', description: 'Download' },
    { id: 'FS_UPLOAD', description: 'Upload' },
    { id: 'STAMPE_XML', description: 'Stampa Xml' },
  ];

  /** Which records of a group its head customer sees. */
  readonly visibilitaEstesaCapogruppo: readonly LookupBase[] = [
    { id: 0, description: 'Visualizza solo i dati del capogruppo' },
    { id: 1, description: 'Visualizza solo i dati delle anagrafiche collegate' },
    { id: 2, description: 'Visualizza i dati del capogruppo e delle anagrafiche collegate' },
  ];

  private readonly http = inject(HttpService);
  private readonly authHttp = inject(AuthHttpService);

  /**
   * `path` may hold several segments, such as 'canale/reclamo', so it goes through `$api.raw`.
   * Callers encode variable segments before they put them in the path.
   */
  getLookupBaseData(path: string): Lookup {
    return this.http.get($api.raw`lookup/${path}`);
  }

  /**
   * Takes the same kind of path as `getLookupBaseData`, but sends the request through
   * `AuthHttpService`.
   */
  getAuthLookupBaseData(path: string): Lookup {
    return this.authHttp.get($api.raw`lookup/${path}`);
  }

  getMacroStatiContratto(): Lookup {
    return this.getAuthLookupBaseData('contratto/macro-stati');
  }

  getTipiSede(): Lookup {
    return this.getAuthLookupBaseData('sede/tipi');
  }

  /** Waits less than other calls, because the sign-up form waits for this list and works without it. */
  getCanaliContatto(): Lookup {
    // The context belongs to this one request, so the shorter limit leaves the other lists as they
    // are.
    const context = new HttpContext().set(CALL_TIMEOUT, 10_000);
    return this.http.get($api`lookup/canale/contatto`, { context });
  }

  getCanaliReclamo(): Lookup {
    return this.getLookupBaseData('canale/reclamo');
  }

  getStatiReclamo(): Lookup {
    return this.getLookupBaseData('reclami-stati');
  }

  getReparti(): Lookup {
    return this.getLookupBaseData('reparti');
  }

  /**
   * The id is encoded because it may be a text: 'a/b' becomes 'a%2Fb' and stays one segment of the
   * path.
   */
  getStepMotivoReclamo(idMotivoReclamo: number | string): Lookup {
    return this.getLookupBaseData(`motivo-reclamo-step/${encodeURIComponent(idMotivoReclamo)}`);
  }

  getWorkflowMotivoReclamo(idMotivoReclamo: number | string): Lookup {
    return this.getLookupBaseData(`motivo-reclamo-wf/${encodeURIComponent(idMotivoReclamo)}`);
  }

  /**
   * False is not the same as no argument: `getFornitori(false)` asks for `?attivi=false`, and
   * `getFornitori()` sends no query.
   */
  getFornitori(attivi?: boolean | null): Lookup {
    return this.http.get($api`lookup/fornitori`, { params: { attivi } });
  }

  getDownloadCenterCategories(): Lookup {
    return this.getLookupBaseData('download-center-categories');
  }

  /**
   * Emits the constant list at once and completes. Subscribers share the same array, which is why
   * its type is readonly.
   */
  getTipiDocumento(): Observable<readonly LookupBase[]> {
    return of(this.tipiDocumento);
  }

  getUtilities(): Lookup {
    return this.getLookupBaseData('utility');
  }

  /**
   * Group 0 is a real value and is sent as `?lookupgroup=0`, so a truthiness check on the argument
   * would break it.
   */
  getDatiCatatastaliLookup(lookupgroup: LookupGroupDatiCatastali): Lookup {
    return this.http.get($api`lookup/dati-catastali-lookup`, { params: { lookupgroup } });
  }

  getDatiCatatastaliTitoliUtilizzoImmobile(): Lookup {
    return this.getLookupBaseData('dati-catastali-titoli-utilizzo-immobile');
  }

  getDatiCatastaliLivelloIscrizioneCatasto(): Lookup {
    return this.getLookupBaseData('dati-catastali-livelli-iscrizione-catasto');
  }

  getStatiPagamentoFattura(): Lookup {
    return this.getLookupBaseData('fattura/stato-pagamento');
  }

  getCausaliMovimento(): Lookup {
    return this.getLookupBaseData('movimenti/causali');
  }

  getUserStatusCodes(): Lookup {
    return this.getLookupBaseData('user/status-codes');
  }

  /**
   * The server's records have an id and no description, so the id serves as both: `{ idPlico: 'A1'
   * }` becomes `{ id: 'A1', description: 'A1' }`. An answer without data gives an empty list.
   */
  getPlico(): Lookup {
    return this.authHttp.get<VeskResponse<{ idPlico: string }[]>>($api`stampe/plico`).pipe(
      veskResponseData,
      map((prints) => (prints ?? []).map(({ idPlico }) => ({ id: idPlico, description: idPlico }))),
    );
  }

  getProvinces(): Lookup {
    return this.getLookupBaseData('provinces').pipe(map(sortedByDescription));
  }

  getTipoIndirizzi(): Lookup {
    return this.getLookupBaseData('tipo-indirizzi').pipe(map(sortedByDescription));
  }

  /**
   * Lower case comes first and encoding second, because encoding writes escapes with capital
   * letters. 'RE' asks for `comuni/re`.
   */
  getComuni(provincia: string): Lookup {
    return this.getLookupBaseData(`comuni/${encodeURIComponent(provincia.toLowerCase())}`);
  }

  /** Every postcode: `id` is its town. */
  getCap(): Lookup {
    return this.getLookupBaseData('cap');
  }

  /**
   * Needs both the province and the town. If one is null, undefined or empty, the result is an
   * empty list without a request. 'MI' with 'Cernusco sul Naviglio' asks for
   * `lookup/frazioni/mi?localita=cernusco%20sul%20naviglio`.
   */
  getFrazioni(provincia?: string | null, localita?: string | null): Lookup {
    return provincia && localita
      ? this.http.get($api`lookup/frazioni/${provincia.toLowerCase()}`, {
          params: { localita: localita.toLowerCase() },
        })
      : of([]);
  }

  /**
   * Shares one constant array with its subscribers, like `getTipiDocumento`, and makes no request.
   */
  getVisibilitaEstesaCapogruppo(): Observable<readonly LookupBase[]> {
    return of(this.visibilitaEstesaCapogruppo);
  }

  getTipiDocFattura(): Lookup {
    return this.getLookupBaseData('doc-tipi');
  }

  getFrequenzepagamento(): Lookup {
    return this.getLookupBaseData('frequenze-pagamento');
  }

  getTipiCapogruppo(): Lookup {
    return this.getLookupBaseData('tipi-capogruppo');
  }

  /**
   * The type allows two plain letters, so the segment needs no encoding. It would need it if the
   * parameter became a free text.
   */
  getTipiVoltura(tipoPersona: 'F' | 'G'): Lookup {
    return this.getLookupBaseData(`tipi-voltura/${tipoPersona}`);
  }

  getCodiciAteco(): Lookup {
    return this.getLookupBaseData('atecue');
  }

  getStatiAllineamentoMandato(): Lookup {
    return this.getLookupBaseData('stati-allineamento-mandato');
  }

  getAgenti(): Lookup {
    return this.getAuthLookupBaseData('agenti');
  }
}

/** Sorts by character codes: capitals first, accented letters last. */
function sortedByDescription(options: LookupBase[]): LookupBase[] {
  // `sort` works in place, so it gets a copy and the received array keeps its order. Options with
  // equal descriptions give 0 and stay in the order in which they came.
  return [...options].sort((one, other) =>
    one.description === other.description ? 0 : one.description < other.description ? -1 : 1,
  );
}
