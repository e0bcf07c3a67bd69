import { Injectable, inject } from '@angular/core';
import { Action, Store } from '@ngrx/store';
import { UseFornitura } from '@vesk-front/fornitura/store/fornitura.actions';
import { FornituraState } from '@vesk-front/fornitura/store/fornitura.models';
import { SelectionScope } from '@vesk-front/selection-scope';
import { HistoryService } from '../../navigation/services/history.service';

/**
 * Opens the detail page of a record. The page shows the record that is selected in the store, because its address
 * doesn't name one. Without an address, the record is only selected.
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

  /** Selects a contract line or a site as the supply of the whole app (`global`), of the page (`local`) or of both. */
  openSupply(url: string | undefined, fornitura: Partial<FornituraState>): void {
    if (url) {
      this.history.navigateByUrl(url, { fornitura });
    } else {
      Object.entries(fornitura).forEach(([scope, supply]) =>
        this.store.dispatch(new UseFornitura(supply, scope as SelectionScope)),
      );
    }
  }
}
