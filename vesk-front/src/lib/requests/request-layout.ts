import { AbstractControl } from '@angular/forms';
import { Observable } from 'rxjs';
import { MotiviReclamoDocumentiLog, Reclamo } from '@vesk-common/ticketing/models/reclamo';
import { ForcedTicketIdState } from './models/forced-ticket-id-state';
import { TicketDocumentsUploadControl } from './models/ticket-documents-upload.control';

/** A request as the server has it, in either layout. */
export interface StoredRequest {
  readonly reclamo: Reclamo;
  readonly motiviReclamoDocumentiLog?: readonly MotiviReclamoDocumentiLog[] | null;
  /** The customer may still change it. */
  readonly isUpdatable?: boolean;
}

/** In what the app's own requests and those of web pages differ: their form, and where they are stored. */
export interface RequestLayout<Stored extends StoredRequest = StoredRequest> {
  /** Reserves the id of a new request when it is first needed, unless an earlier form has reserved the `known` one. */
  getForcedTicketId(known?: number): ForcedTicketIdState;
  read(id: number): Observable<Stored | null | undefined>;
  /** Stores what the form says. */
  save(id: number, isDraft: boolean): Observable<Stored>;

  /** The controls that are dirty once the customer has written something. */
  written(): readonly AbstractControl[];
  /** Emits whatever the customer writes. */
  readonly changes$: Observable<unknown>;
  /** What the form holds, without files. */
  values(): object;
  /** Writes `values` of an earlier form into this one. */
  fill(values: object): void;
  /** Where the request type asks for papers. Files that wait go up when the request is sent. */
  readonly papers?: TicketDocumentsUploadControl;
}
