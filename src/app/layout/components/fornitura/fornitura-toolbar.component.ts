/*
 * Takes the current supply from the store and, on a tap, fetches the customer's supplies and opens
 * a sheet whose script is imported only then. The rows live in one signal, `forniture`, which both
 * the constructor's effect and the tap stream fill through `loadForniture`; once it is set,
 * neither asks the server again. The component hands itself to the sheet as `loaded`, so the sheet
 * gets `isLoading`, `hasFailed` and `reload` from here. A failed request and a failed import are
 * recorded in separate signals.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  Injector,
  computed,
  effect,
  inject,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatRippleModule } from '@angular/material/core';
import { MatIconModule } from '@angular/material/icon';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { NavigationStart, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import {
  EMPTY,
  Observable,
  Subject,
  catchError,
  exhaustMap,
  filter,
  finalize,
  map,
  of,
  switchMap,
  takeUntil,
} from 'rxjs';
import type { Loaded } from '@vesk-common/loading/loaded';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { getAuth } from '@vesk-common/auth/session-selectors';
import { ContrattiService } from '@vesk-front/contratto/services/contratti.service';
import { getFornitura } from '@vesk-front/front-store-state';
import { VeskAppIconComponent } from '../../../navigation/components/icon/icon.component';
import { EVERY_UTILITY } from '../../../navigation/models/nav-item';
import { injectCurrentNode } from '../../current-node';
import type { openFornituraSheet } from './fornitura-sheet.component';
import { SupplyRow, toSupplySelection } from './supply-row';

/** Shows the current supply on pages that depend on it. A tap opens the sheet with the others. */
@Component({
  selector: 'app-fornitura-toolbar',
  imports: [MatIconModule, MatProgressSpinner, MatRippleModule, VeskAppIconComponent],
  templateUrl: './fornitura-toolbar.component.html',
  styleUrl: './fornitura-toolbar.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FornituraToolbarComponent implements Loaded {
  private readonly store = inject(Store);
  private readonly contratti = inject(ContrattiService);
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly showIdSede = inject(APP_CONFIG).showIdSede;
  private readonly taps = new Subject<void>();
  /**
   * Only the start of a navigation counts, so that a pending opening is dropped before the next
   * page appears.
   */
  private readonly navigation = inject(Router).events.pipe(
    filter((event) => event instanceof NavigationStart),
  );

  private readonly node = injectCurrentNode();
  private readonly fornitura = this.store.selectSignal(getFornitura);
  /** Loaded once, because a change of customer record restarts the app. */
  private readonly forniture = signal<SupplyRow[] | undefined>(undefined);
  readonly isLoading = signal(false);
  readonly hasFailed = signal(false);
  /** True if the script of the sheet did not load. */
  protected readonly hasSheetFailed = signal(false);

  protected readonly showFornitura = computed(() => this.node()?.showFornituraSelector ?? false);
  /**
   * Fills in a selection that has only ids from the loaded row with the same id. Until the rows
   * arrive, or if no row matches, the store's value is used as it is.
   */
  private readonly global = computed(() => {
    const { global } = this.fornitura();
    const row =
      !global.description &&
      this.forniture()?.find(({ idrigaContratto }) => idrigaContratto === global.idRigaContratto);
    return row ? toSupplySelection(row, this.showIdSede) : global;
  });
  /**
   * With `||` an empty string also falls back to the local supply, which `??` would not do.
   */
  protected readonly codUtility = computed(
    () => this.global().codUtility || this.fornitura().local.codUtility,
  );
  /**
   * Splits a text such as "Via Verdi 1|0518" into the address and the code. The result is
   * undefined if neither supply has a description.
   */
  protected readonly descriptionFornitura = computed(() =>
    (this.global().description || this.fornitura().local.description)?.split('|'),
  );

  constructor() {
    // Loads the description of a supply that a link has selected, because links contain only ids.
    effect(() => {
      const { idRigaContratto, description } = this.fornitura().global;
      if (this.showFornitura() && idRigaContratto && !description && !this.forniture()) {
        // `loadForniture` reads the session signal, and without `untracked` the effect would run
        // again whenever the session changes. After a failed request none of the effect's own
        // signals has changed, so it doesn't retry in a loop.
        untracked(() => this.reload());
      }
    });
    // `exhaustMap` ignores further taps while a request or import is under way, so a double tap
    // doesn't load twice. The error is caught in the inner stream, because an error in the outer
    // one would end it and later taps would do nothing.
    this.taps
      .pipe(
        exhaustMap(() =>
          (this.forniture() ? of(undefined) : this.loadForniture()).pipe(
            switchMap(() => import('./fornitura-sheet.component')),
            // The sheet must not open on another page.
            takeUntil(this.navigation),
            catchError(() => {
              this.hasSheetFailed.set(true);
              return EMPTY;
            }),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe(({ openFornituraSheet }) => this._openFornituraSheet(openFornituraSheet));
  }

  protected toggleFornituraSheet(): void {
    this.hasSheetFailed.set(false);
    this.taps.next();
  }

  reload(): void {
    // This runs outside the constructor, so `takeUntilDestroyed` needs the `DestroyRef` as an
    // argument.
    this.loadForniture().pipe(takeUntilDestroyed(this.destroyRef)).subscribe();
  }

  /** Sets `forniture` or `hasFailed`, and never fails itself. */
  private loadForniture(): Observable<void> {
    const { anagrafica } = this.store.selectSignal(getAuth)();
    this.isLoading.set(true);
    this.hasFailed.set(false);
    const rows$ = this.contratti.getContratti<SupplyRow>({
      idAnagrafiche: anagrafica && [anagrafica.idAnagrafica],
      macrostati: [1, 2, 3],
      properties: ['codicePunto', 'codUtility', 'idsede', 'indirizzo', 'localita', 'provincia'],
      lastContrattoSede: true,
    });
    // A failure also emits a value, so the tap stream goes on and opens the sheet with `hasFailed`
    // set. `finalize` runs on cancellation too, which resets `isLoading` if the customer leaves
    // the page during the request.
    return rows$.pipe(
      map((rows) => this.forniture.set(rows)),
      catchError(() => of(this.hasFailed.set(true))),
      finalize(() => this.isLoading.set(false)),
    );
  }

  private _openFornituraSheet(open: typeof openFornituraSheet): void {
    // The accepted services are read once, at the opening. The rows are a computed signal, so a
    // reload from the open sheet still reaches its list.
    const accepted = this.node()?.fornituraUtilityConstraint ?? EVERY_UTILITY;
    open(this.injector, {
      rows: computed(() => (this.forniture() ?? []).filter(({ codUtility }) => accepted.has(codUtility))),
      loaded: this,
    });
  }
}
