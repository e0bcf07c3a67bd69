import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  Injector,
  computed,
  inject,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatRippleModule } from '@angular/material/core';
import { MatIconModule } from '@angular/material/icon';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { Store } from '@ngrx/store';
import { finalize } from 'rxjs';
import { getAuth } from '@vesk-common/utils/store-keys';
import { ContrattiService } from '@vesk-front/contratto/services/contratti.service';
import { getFornitura } from '@vesk-front/front-store-state';
import { VeskAppIconComponent } from '../../../navigation/components/icon/icon.component';
import { EVERY_UTILITY } from '../../../navigation/models/nav-item';
import { injectCurrentNode } from '../../current-node';
import { SupplyRow } from './supply-row';

/** The current supply, on the pages that follow it, and the way to choose another. */
@Component({
  selector: 'app-fornitura-toolbar',
  imports: [MatIconModule, MatProgressSpinner, MatRippleModule, VeskAppIconComponent],
  templateUrl: './fornitura-toolbar.component.html',
  styleUrl: './fornitura-toolbar.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FornituraToolbarComponent {
  private readonly store = inject(Store);
  private readonly contratti = inject(ContrattiService);
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);

  private readonly node = injectCurrentNode();
  private readonly fornitura = this.store.selectSignal(getFornitura);
  /** Asked for at the first tap; a change of customer record starts the app anew. */
  private forniture?: SupplyRow[];

  protected readonly showFornitura = computed(() => this.node()?.showFornituraSelector ?? false);
  protected readonly codUtility = computed(
    () => this.fornitura().global.codUtility || this.fornitura().local.codUtility,
  );
  protected readonly descriptionFornitura = computed(() =>
    (this.fornitura().global.description || this.fornitura().local.description)?.split('|'),
  );
  protected readonly isLoading = signal(false);

  protected toggleFornituraSheet(): void {
    if (this.forniture) {
      void this._openFornituraSheet(this.forniture);
    } else if (!this.isLoading()) {
      this.loadForniture();
    }
  }

  private loadForniture(): void {
    const { anagrafica } = this.store.selectSignal(getAuth)();
    this.isLoading.set(true);
    this.contratti
      .getContratti<SupplyRow>({
        idAnagrafiche: anagrafica && [anagrafica.idAnagrafica],
        macrostati: [1, 2, 3],
        properties: ['codicePunto', 'codUtility', 'idsede', 'indirizzo', 'localita', 'provincia'],
        lastContrattoSede: true,
      })
      .pipe(
        finalize(() => this.isLoading.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: (rows) => {
          this.forniture = rows;
          void this._openFornituraSheet(rows);
        },
        // The next tap asks again; of a lost connection the offline page tells.
        error: () => undefined,
      });
  }

  private async _openFornituraSheet(rows: SupplyRow[]): Promise<void> {
    const { openFornituraSheet } = await import('./fornitura-sheet.component');
    // The customer may have left for a page without a supply meanwhile.
    if (this.showFornitura()) {
      const accepted = this.node()?.fornituraUtilityConstraint ?? EVERY_UTILITY;
      openFornituraSheet(
        this.injector,
        rows.filter(({ codUtility }) => accepted.has(codUtility)),
      );
    }
  }
}
