/*
 * Collects the deletion confirmation dialog component in one exported array.
 */
import { DeletionConfirmDialogComponent } from './components/deletion-confirm-dialog.component';

export const exportable = [DeletionConfirmDialogComponent];
