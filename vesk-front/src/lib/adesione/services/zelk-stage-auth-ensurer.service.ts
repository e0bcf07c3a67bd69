import { DestroyRef, Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { Observable, defer, filter, map, take } from 'rxjs';
import { GetAdesioneParams } from '../helpers/adesione-contratto';
import { GenerateStageAuth } from '../stores/adesione-store/adesione.actions';
import { AdesioneExtraModel, AdesioneState } from '../stores/adesione-store/adesione.models';
import { getStore } from '../stores/adesione-store/adesione.selectors';

/** Gets the stage of a contract before its first save. Some checks and the uploads need it, too. */
@Injectable()
export class ZelkStageAuthEnsurerService {
  private readonly store = inject(Store);
  private readonly destroyRef = inject(DestroyRef);

  /** All subscribers share one request and its failure. The next subscription after a failure makes another one. */
  ensureStageAuth(): Observable<AdesioneExtraModel> {
    return defer(() => {
      const state = this.store.selectSignal(getStore)();
      if (!state.extraModel.IdStage && !state.extraModel.isLoading) {
        this.generate(state);
      }
      return this.store.select(getStore);
    }).pipe(
      map(({ extraModel }) => {
        if (!extraModel.IdStage && extraModel.hasFailed) {
          throw new Error('The server created no stage for the contract.');
        }
        return extraModel;
      }),
      filter(({ IdStage }) => Boolean(IdStage)),
      take(1),
      takeUntilDestroyed(this.destroyRef),
    );
  }

  private generate({ config, extraModel, ui }: AdesioneState): void {
    const params = GetAdesioneParams(extraModel, ui.currentStepIdx, ui.isCompleted);
    this.store.dispatch(new GenerateStageAuth(config?.adesione.idAdesione ?? 0, params));
  }
}
