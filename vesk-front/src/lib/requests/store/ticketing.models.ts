import { SelectionSides } from '../../selection-sides';

/** The request that is selected for the detail widgets. */
export type TicketSelectionState = SelectionSides<{ idReclamo?: number }>;
