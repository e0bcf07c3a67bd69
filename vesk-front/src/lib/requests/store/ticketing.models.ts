import { ScopedSelection } from '../../selection-sides';

/** The request that is selected for the detail widgets. */
export type TicketSelectionState = ScopedSelection<{ idReclamo?: number }>;
