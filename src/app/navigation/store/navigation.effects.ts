/*
 * Answers loadNavTree with a tree that NavigationService makes from the current moduli. The outer
 * switchMap drops the stream of an earlier request, and the inner one drops an unfinished tree
 * when new moduli arrive. Because catchError sits inside the outer switchMap, a failure ends that
 * request's stream but not the effect, which still answers the next loadNavTree.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, map, of, switchMap } from 'rxjs';
import { ModuliService } from '@vesk-common/moduli/providers/moduli.service';
import { NavigationService } from '../services/navigation.service';
import { loadNavTree, loadNavTreeFail, loadNavTreeSuccess } from './navigation.actions';

@Injectable()
export class NavigationEffects {
  private readonly actions = inject(Actions);
  private readonly moduli = inject(ModuliService);
  private readonly navigation = inject(NavigationService);

  /** Also gives a new tree when the feature modules change later. */
  readonly loadNavigationTree$ = createEffect(() =>
    this.actions.pipe(
      ofType(loadNavTree),
      switchMap(() =>
        this.moduli.getModuli().pipe(
          switchMap((moduli) => this.navigation.getAll(null, moduli)),
          map((navItems) => loadNavTreeSuccess({ navItems })),
          catchError((error: unknown) => of(loadNavTreeFail({ error }))),
        ),
      ),
    ),
  );
}
