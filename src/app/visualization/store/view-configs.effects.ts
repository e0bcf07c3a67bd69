import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, map, of, switchMap } from 'rxjs';
import { ViewConfigsService } from '../services/view-configs.service';
import { loadViewConfigs, loadViewConfigsFail, loadViewConfigsSuccess } from './view-configs.actions';

@Injectable()
export class ViewConfigsEffects {
  private readonly actions = inject(Actions);
  private readonly service = inject(ViewConfigsService);

  readonly loadViewConfigs$ = createEffect(() =>
    this.actions.pipe(
      ofType(loadViewConfigs),
      switchMap(() =>
        this.service.getAll().pipe(
          map((viewConfigs) => loadViewConfigsSuccess({ viewConfigs })),
          catchError((error: unknown) => of(loadViewConfigsFail({ error }))),
        ),
      ),
    ),
  );
}
