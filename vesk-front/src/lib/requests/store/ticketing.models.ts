import { SelectionSides } from '../../selection-sides';

/** Which request the detail widgets show. */
export type TicketSelectionState = SelectionSides<{ idReclamo?: number }>;
