import { Injectable, inject } from '@angular/core';
import { Action, Store } from '@ngrx/store';
import { UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { FornituraState } from '@vesk-front/fornitura/store/fornitura.models';
import { SelectionSide } from '@vesk-front/selection-sides';
import { HistoryService } from '../../navigation/services/history.service';

/**
 * Opens what was tapped in a list. Details show what is selected, and the selection is in no address. Where a
 * view names no page for the detail, selecting is all that happens.
 */
@Injectable({ providedIn: 'root' })
export class DetailPages {
  private readonly store = inject(Store);
  private readonly history = inject(HistoryService);

  open(url: string | undefined, selection: Action): void {
    const select = () => this.store.dispatch(selection);
    if (url) {
      this.history.navigateByUrl(url, { actions: { post: select } });
    } else {
      select();
    }
  }

  /** A contract line or a site is selected as the current supply, on one side of it or on both. */
  openSupply(url: string | undefined, fornitura: Partial<FornituraState>): void {
    if (url) {
      this.history.navigateByUrl(url, { fornitura });
    } else {
      Object.entries(fornitura).forEach(([side, supply]) =>
        this.store.dispatch(new UseFornitura(supply, side as SelectionSide)),
      );
    }
  }
}
