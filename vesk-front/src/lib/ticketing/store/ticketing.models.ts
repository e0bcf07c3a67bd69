export type TicketSide = 'local' | 'global';

/** Which request the detail widgets show. */
export interface TicketSelectionState {
  /** What a list or a link has opened. */
  local: { idReclamo?: number };
  /** For the whole app. */
  global: { idReclamo?: number };
}
