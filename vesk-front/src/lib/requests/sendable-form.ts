import { AbstractControl } from '@angular/forms';
import { Observable } from 'rxjs';
import { MotiviReclamoDocumentiLog, Reclamo } from '@vesk-common/ticketing/models/reclamo';
import { TicketDocumentsUploadControl } from './models/ticket-documents-upload.control';

/** A request as the server has it, in the app or on a web page. */
export interface StoredRequest {
  readonly reclamo: Reclamo;
  readonly motiviReclamoDocumentiLog?: readonly MotiviReclamoDocumentiLog[] | null;
  /** The customer may still change it. */
  readonly isUpdatable?: boolean;
}

/** The form of a request, with the calls that read and save it: one class for the app, one for web pages. */
export interface SendableForm<Stored extends StoredRequest = StoredRequest> {
  read(id: number): Observable<Stored | null | undefined>;
  save(id: number, isDraft: boolean): Observable<Stored>;

  /** The controls that are dirty once the customer has written something. */
  written(): readonly AbstractControl[];
  /** Emits with each change of the customer. */
  readonly changes$: Observable<unknown>;
  /**
   * The values of the form, without files. A specialized form fills in some fields by itself: its values are included
   * once the customer has changed one, and always if `isWhole` is true.
   */
  values(isWhole: boolean): object;
  /** Writes `values` of an earlier form into this one. */
  fill(values: object): void;
  /** Present if the request type asks for documents. Files that wait are uploaded when the request is sent. */
  readonly uploads?: TicketDocumentsUploadControl;
}
