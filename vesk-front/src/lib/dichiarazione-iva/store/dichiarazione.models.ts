import { ScopedSelection } from '../../selection-sides';
import { VatDeclarationRecord } from '../models/vat-declaration';

/** The server needs both ids to find a declaration. */
export type VatDeclarationSelection = Partial<Pick<VatDeclarationRecord, 'iddichiarazione' | 'idanagrafica'>>;

export type VatDeclarationState = ScopedSelection<VatDeclarationSelection>;
