import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable } from 'rxjs';
import { ensureLoaded } from '@vesk-common/utils/operators';
import { LoadStickersBitmask } from '../store/stickers.actions';
import { getStickersBitmaskState } from '../store/stickers.selectors';

/** Lets a page through once the catalogue of tags is in the store. */
@Injectable({ providedIn: 'root' })
export class StickersBitmaskGuard {
  private readonly store = inject(Store);

  canActivate(): Observable<boolean> {
    return ensureLoaded(this.store.select(getStickersBitmaskState), () =>
      this.store.dispatch(new LoadStickersBitmask()),
    );
  }
}
