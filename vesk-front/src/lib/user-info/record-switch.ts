/*
 * Finds the customer records a user may switch to, and lets the user pick one in a dialog. The
 * list that a caller passes to the injected function becomes the dialog's data. The caller gets no
 * result back: the choice leaves as a `ChangeAnagrafica` action in the store.
 */
import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDialog } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { ChangeAnagrafica } from '@vesk-common/auth/store/auth.actions';
import { AnagraficaInfo, AuthState } from '@vesk-common/auth/auth.models';
import { StickersSelection } from '@vesk-common/tags/stickers-selection';
import { checkStickers } from '@vesk-common/stickers/utils/check-stickers';
import {
  CambioAnagraficaData,
  CambioAnagraficaModalComponent,
} from './components/cambio-anagrafica-modal/cambio-anagrafica-modal.component';

/** The customer records that the user can choose. `selection` limits them by their tags. */
export function anagraficheAmministrabili(
  { shared }: AuthState,
  selection: StickersSelection | null | undefined,
): AnagraficaInfo[] {
  // A missing `shared` or list gives an empty array. Empty entries are dropped before their
  // `stickers` are read.
  return (shared?.anagrafica ?? []).filter((record) => record && checkStickers(selection, record.stickers));
}

/** Opens a dialog in which the user chooses a record. The page then starts anew with that record. */
export function injectRecordSwitch(): (anagrafiche: AnagraficaInfo[]) => void {
  // `inject` needs an injection context, so everything is taken here and the returned function can
  // run later, such as in a click handler.
  const dialog = inject(MatDialog);
  const store = inject(Store);
  const untilDestroyed = takeUntilDestroyed<number | undefined>(inject(DestroyRef));
  return (anagrafiche) =>
    dialog
      .open<CambioAnagraficaModalComponent, CambioAnagraficaData, number>(CambioAnagraficaModalComponent, {
        width: '420px',
        position: { top: '100px' },
        autoFocus: false,
        panelClass: 'dalo-dialog',
        data: { anagrafiche },
      })
      .afterClosed()
      .pipe(untilDestroyed)
      .subscribe((idAnagrafica) => {
        // A dialog closed without a choice emits `undefined`, so nothing is dispatched. An id of 0
        // counts as no choice too.
        if (idAnagrafica) {
          store.dispatch(new ChangeAnagrafica(idAnagrafica));
        }
      });
}
