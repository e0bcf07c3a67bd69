import { ScopedSelection } from '../../selection-scope';

/** The request that is selected for the detail widgets. */
export type TicketSelectionState = ScopedSelection<{ idReclamo?: number }>;
