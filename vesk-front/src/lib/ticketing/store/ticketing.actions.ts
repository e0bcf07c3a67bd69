/*
 * Carry the choice of a request, or its removal, to the reducers of TicketingStore, which change
 * the side named by `mode`.
 */
import { TicketSide } from './ticketing.models';

export class UseReclamo {
  static readonly type = '[Ticketing] Use';
  readonly type = UseReclamo.type;

  constructor(
    readonly idReclamo: number,
    readonly mode: TicketSide,
  ) {}
}

export class ClearReclamo {
  static readonly type = '[Ticketing] Clear';
  readonly type = ClearReclamo.type;

  constructor(readonly mode: TicketSide | 'both' = 'both') {}
}
