import { AbstractControl } from '@angular/forms';
import {
  EMPTY,
  Observable,
  catchError,
  combineLatest,
  concat,
  defaultIfEmpty,
  filter,
  map,
  of,
  switchMap,
  throwError,
} from 'rxjs';
import { followGroup, followSiblings } from '@qor/forms/follow-siblings';
import { ApiHttpClient } from '@vesk-common/http/api-http-client';
import { Contatto, getContatto } from '../../../http-requests/get-contatto';
import { AidOption } from '../../../utils/get-options-factory-from-aid';
import { isRefusal, isUnreachable } from '@vesk-common/http/http-utils';
import { retryUntilLoaded } from '@vesk-common/http/retry-until-loaded';
import { TipoPersona } from './get-parameters';
import { NEW_CONTACT, SelectionMode, isOffered } from './selection-mode';

/** A contact who may hold the account or sign its mandate. `kind` is unknown for a new contact. */
export interface ContactOption extends AidOption {
  kind?: TipoPersona;
}

const storedKind = ({ PIVA, RagSoc }: Record<string, unknown>): TipoPersona => (PIVA || RagSoc ? 'G' : 'F');

/** A contact with a VAT number, even an empty one, is a company. */
export function kindOf({ piva }: Contatto): TipoPersona {
  return piva === null || piva === undefined ? 'F' : 'G';
}

/**
 * The contacts that the retailer still has. One that can't be loaded is offered without its `kind`, and loaded again
 * later unless the server has refused it.
 */
export function getContactOptions(
  client: ApiHttpClient,
  options: readonly AidOption[],
): Observable<ContactOption[]> {
  const looked = options.map((option): Observable<ContactOption[]> => {
    if (option.value === NEW_CONTACT) {
      return of([option]);
    }
    const read = getContatto(client, Number(option.value)).pipe(
      map(({ data }) => (data?.contatto ? [{ ...option, kind: kindOf(data.contatto) }] : [])),
    );
    return read.pipe(
      catchError((failure) => concat(of([option]), isRefusal(failure) ? EMPTY : retryUntilLoaded(read))),
    );
  });
  return combineLatest(looked).pipe(
    map((found) => found.flat()),
    defaultIfEmpty([]),
  );
}

export function offeredContacts(
  contacts: readonly ContactOption[],
  mode: SelectionMode,
  only: TipoPersona | null,
): ContactOption[] {
  return contacts.filter(
    ({ value, kind }) => isOffered(mode, value === NEW_CONTACT) && (!only || !kind || kind === only),
  );
}

/** The values of the form for the account's holder. Without a contact all are null. */
export function toIntestatario(contatto: Contatto = {}): Record<string, unknown> {
  return {
    Nome: contatto.nome ?? null,
    Cognome: contatto.cognome ?? null,
    CodiceFiscale: contatto.cfisc ?? null,
    PIVA: contatto.piva ?? null,
    RagSoc: contatto.ragSoc ?? null,
    Telefono: contatto.telefono1 ?? null,
    Cellulare: contatto.cellulare ?? null,
  };
}

export function toSottoscrittore(contatto: Contatto = {}): Record<string, unknown> {
  return {
    Nome_Referente: contatto.nome ?? null,
    Cognome_Referente: contatto.cognome ?? null,
    CodiceFiscale_Referente: contatto.cfisc ?? null,
    Telefono_Referente: contatto.telefono1 ?? null,
    Cellulare_Referente: contatto.cellulare ?? null,
  };
}

/** Emits null while the contact is loading, and undefined after a failure. */
export type FindContatto = (id: string) => Observable<Contatto | null | undefined>;

/** Emits nothing for a contact that the retailer no longer has, or that the server refuses to show. */
export function findContatto(client: ApiHttpClient, id: string): Observable<Contatto> {
  return getContatto(client, Number(id)).pipe(
    map(({ data }) => data?.contatto),
    filter((contatto) => contatto !== null && contatto !== undefined),
    catchError((failure) => (isUnreachable(failure) ? throwError(() => failure) : EMPTY)),
  );
}

/**
 * Emits whether the account's holder is a person or a company. In a sent request with a known contact, the stored
 * values decide.
 */
export function followHolderKind(
  control: AbstractControl,
  find: FindContatto,
  isSent$: Observable<boolean>,
): Observable<TipoPersona | null> {
  const id$ = followSiblings(control, ({ IDIntestatario: id }) => (id ?? null) as string | null);
  return combineLatest([id$, isSent$]).pipe(
    switchMap(([id, isSent]) => {
      if (id === NEW_CONTACT) {
        return followSiblings(control, ({ TipoPersona: kind }) => (kind ?? null) as TipoPersona | null);
      }
      if (isSent && id !== null) {
        return followGroup(control).pipe(map(() => storedKind(control.parent!.getRawValue())));
      }
      return id === null ? of(null) : find(id).pipe(filter(Boolean), map(kindOf));
    }),
  );
}
