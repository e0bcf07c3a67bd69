import { ScopedSelection } from '../../selection-scope';
import { VatDeclarationRecord } from '../models/vat-declaration';

/** The server needs both ids to find a declaration. */
export type VatDeclarationSelection = Partial<Pick<VatDeclarationRecord, 'iddichiarazione' | 'idanagrafica'>>;

export type VatDeclarationState = ScopedSelection<VatDeclarationSelection>;
