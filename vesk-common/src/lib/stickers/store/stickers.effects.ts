/*
 * Loads the catalogue when `LoadStickersBitmask` is dispatched. Both requests run side by side,
 * and their joint outcome becomes the success or the failure action, which the reducers then put
 * into the store.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { forkJoin, switchMap } from 'rxjs';
import { ofAction } from '@dalo/store/store-class';
import { handleEffect } from '@vesk-common/store/operators';
import { PrivilegesService } from '../services/privileges.service';
import { LoadStickersBitmask, LoadStickersBitmaskFail, LoadStickersBitmaskSuccess } from './stickers.actions';

@Injectable()
export class StickersEffect {
  private readonly actions = inject(Actions);
  private readonly privileges = inject(PrivilegesService);

  /**
   * `switchMap` drops a load that is still under way when another is dispatched, so only the
   * latest one reports.
   */
  readonly loadStickersBitmask$ = createEffect(() =>
    this.actions.pipe(
      ofAction(LoadStickersBitmask),
      switchMap(
        handleEffect(
          () =>
            forkJoin({
              objectTypes: this.privileges.getObjectTypes(),
              stickerTypes: this.privileges.getStickerTypes(),
            }),
          LoadStickersBitmaskSuccess,
          LoadStickersBitmaskFail,
        ),
      ),
    ),
  );
}
