import { SelectionSides } from '../../selection-sides';
import { VatDeclarationRecord } from '../models/vat-declaration';

/** The server finds a declaration by both ids. */
export type VatDeclarationSelection = Partial<Pick<VatDeclarationRecord, 'iddichiarazione' | 'idanagrafica'>>;

export type VatDeclarationState = SelectionSides<VatDeclarationSelection>;
