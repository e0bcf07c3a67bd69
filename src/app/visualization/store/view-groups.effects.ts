import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, map, of, switchMap } from 'rxjs';
import { ViewGroupsService } from '../services/view-groups.service';
import { loadViewGroups, loadViewGroupsFail, loadViewGroupsSuccess } from './view-groups.actions';

@Injectable()
export class ViewGroupsEffects {
  private readonly actions = inject(Actions);
  private readonly service = inject(ViewGroupsService);

  readonly loadViewGroups$ = createEffect(() =>
    this.actions.pipe(
      ofType(loadViewGroups),
      switchMap(() =>
        this.service.getAll().pipe(
          map((viewGroups) => loadViewGroupsSuccess({ viewGroups })),
          catchError((error: unknown) => of(loadViewGroupsFail({ error }))),
        ),
      ),
    ),
  );
}
