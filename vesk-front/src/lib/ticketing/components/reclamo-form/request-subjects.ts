import { Signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Observable, filter } from 'rxjs';
import { QorListItem } from '@qor/select/list-item';
import type { LinkedItemsConfig } from '@vesk-common/linked-items/linked-items.component';
import { Loaded } from '@vesk-common/loading/loaded';
import { MotiviReclamoConfig } from '@vesk-common/ticketing/models/motivi-reclamo';
import { ReclamiSede } from '@vesk-common/ticketing/models/reclamo';
import { RequestContent } from '../../utils/save-body';

/** The request that something is chosen for. */
export interface RequestContext {
  config: Signal<MotiviReclamoConfig>;
  idAnagrafica: Signal<number | undefined>;
  /** Null until it is saved. */
  idReclamo: Signal<number | null>;
  /** What it is about can't change any more. */
  isSent: Signal<boolean>;
}

/** What a request may be about, sites or invoices: how they are called, offered, checked and sent. */
export interface RequestSubjects {
  readonly title: string;
  readonly label: string;
  readonly loaded: Loaded;
  readonly items$: Observable<QorListItem<number>[]>;
  /** Those of a request that can't change them any more. */
  readonly linked: LinkedItemsConfig<readonly number[], { label: string }>;
  /** The name of its ids in the links of a stored request. */
  readonly idName: 'idsede' | 'idfattura';
  check(chosen: readonly number[]): object | null;
  errorText(error: object): string;
  links(chosen: readonly number[], stored: readonly ReclamiSede[]): RequestContent['reclamiSedi'];
  utility(chosen: readonly number[]): string | undefined;
}

/** Tells nothing while there is nothing: a list that is empty for a moment would take back what was chosen. */
export function followPresent<T>(value: Signal<T | undefined>): Observable<T> {
  return toObservable(value).pipe(filter((present): present is T & {} => present !== undefined));
}
