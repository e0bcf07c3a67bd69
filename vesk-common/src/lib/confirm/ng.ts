import { DeletionConfirmDialogComponent } from './components/deletion-confirm-dialog.component';

export const components = [DeletionConfirmDialogComponent];
export const exportable = components;
