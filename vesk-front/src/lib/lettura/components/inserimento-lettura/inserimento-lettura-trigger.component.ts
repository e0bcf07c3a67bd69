/*
 * Finds the supplies that can take a new reading and leads the customer to the form, in a dialog
 * or on the page. The supply in the store drives the lookup, which asks for one contract line or
 * for a whole list and ends in an outcome of supplies plus a validation result. A press goes
 * through a subject to the dialog, which gets the supplies of the latest outcome. Lookup and
 * dialog can fail separately, and one retry method serves both.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import {
  EMPTY,
  Observable,
  Subject,
  catchError,
  defer,
  exhaustMap,
  finalize,
  map,
  of,
  switchMap,
} from 'rxjs';
import { Utility } from '@vesk-common/enums/fornitura';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { ScriptFailureComponent } from '@vesk-common/loading/components/script-failure/script-failure.component';
import { Loaded } from '@vesk-common/loading/loaded';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { followSelection } from '@vesk-common/loading/follow-selection';
import { LazyDialog } from '@vesk-common/lazy/lazy-dialog.service';
import { getIdAnagrafica } from '@vesk-common/auth/session-selectors';
import { ContrattiService } from '@vesk-front/contratto/services/contratti.service';
import { FornituraState } from '@vesk-front/fornitura/store/fornitura.models';
import { getFornitura } from '@vesk-front/front-store-state';
import {
  FornituraLettura,
  MACROSTATI_PER_LETTURA,
  PROPERTIES_CONTRATTI,
  Validation,
  validateFornitura,
} from '../../models/fornitura-lettura';
import { InserimentoLetturaEnergiaFormComponent } from './energia-form/inserimento-lettura-energia-form.component';
import { InserimentoLetturaGasFormComponent } from './gas-form/inserimento-lettura-gas-form.component';
import { InserimentoLetturaButtonComponent } from './inserimento-lettura-button.component';
import type { InserimentoLetturaModalData } from './inserimento-lettura-modal.component';

/**
 * The list can hold a supply although the validation is not 'valid': the lookup of a single line
 * keeps a refused supply, while the lookup of all lines filters such rows out.
 */
interface Outcome {
  forniture: FornituraLettura[];
  validation: Validation;
}

const NO_SUPPLIES: Outcome = { forniture: [], validation: 'noSupplies' };

/** Offers the form for a new reading if a supply is open for one. */
@Component({
  selector: 'zel-inserimento-lettura, [zel-inserimento-lettura]',
  imports: [
    InserimentoLetturaButtonComponent,
    InserimentoLetturaEnergiaFormComponent,
    InserimentoLetturaGasFormComponent,
    LoadStateComponent,
    ScriptFailureComponent,
  ],
  templateUrl: './inserimento-lettura-trigger.component.html',
  styleUrl: './inserimento-lettura-trigger.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InserimentoLetturaTriggerComponent implements Loaded {
  readonly codUtility = input<string>(Utility.GAS);
  /** True shows a button or card that opens the form in a dialog, false shows the form on the page. */
  readonly useModal = input(true);
  readonly useCard = input(false);
  readonly isCentered = input(false);
  readonly hideMessages = input(false);
  readonly idRigaContratto = input<number>();
  /** True if the page has a selector of supplies. In the app, the selected supply counts only then. */
  readonly externalFornituraSelector = input<boolean>();
  readonly letturePrecedenti = input<number | string>();
  readonly tableConfig = input<TableConfig>();
  readonly tableEnergiaConfig = input<TableConfig>();

  private readonly contratti = inject(ContrattiService);
  private readonly appConfig = inject(APP_CONFIG);
  private readonly dialog = inject(LazyDialog);
  private readonly store = inject(Store);
  /**
   * The second pair of parentheses reads the signal once, at construction, so a later change of
   * the id is not followed.
   */
  private readonly idAnagrafica = this.store.selectSignal(getIdAnagrafica)();
  private readonly fornitura = this.store.selectSignal(getFornitura);

  protected readonly lookup = followSelection(this.fornitura, (fornitura) => this.lookUp(fornitura));
  /**
   * True during the first lookup and those that the customer asks for. Others show nothing, because they only replace
   * the outcome.
   */
  readonly isLoading = linkedSignal<boolean, boolean>({
    source: this.lookup.isLoading,
    // On the first run there is no earlier value, so the loading state passes through. Once it has
    // become false, it stays false for later lookups: true && false. The reload sets it to true
    // beforehand, so the next lookup gives true && true and is shown.
    computation: (isLoading, before) => isLoading && (before?.value ?? true),
  });
  /** True if the dialog could not be loaded. */
  private readonly hasDialogFailed = linkedSignal({ source: this.lookup.value, computation: () => false });
  readonly hasFailed = computed(() => this.hasDialogFailed() || this.lookup.hasFailed());

  protected readonly gas = Utility.GAS;
  /** True from a press until the dialog opens, because its scripts may take seconds to load. */
  protected readonly isOpening = signal(false);
  protected readonly openModal = new Subject<void>();

  constructor() {
    this.openModal
      .pipe(
        // Ignores further presses while the dialog is open.
        exhaustMap(() => this.showModal()),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  reload(): void {
    // Both failures end in the same flag for the page, so the retry must tell them apart. After a
    // failed dialog the outcome of the lookup is still good, and repeating the press is enough.
    if (this.hasDialogFailed()) {
      this.openModal.next();
    } else {
      this.isLoading.set(true);
      this.lookup.reload();
    }
  }

  private lookUp({ local, global }: FornituraState): Observable<Outcome> {
    // The input wins over the local selection, and that over the global one. Because of ||, an id
    // of 0 counts as missing.
    const idRigaContratto = this.idRigaContratto() || local.idRigaContratto || global.idRigaContratto;
    // A selected site without a contract line gives the empty outcome without a request. If
    // neither is selected, all supplies are looked up.
    if (!idRigaContratto && (local.idSede || global.idSede)) {
      return of(NO_SUPPLIES);
    }
    // In the app without a selector of supplies, even an id from the input is passed over: with
    // idRigaContratto 42, the whole list is still requested.
    const isSingle = idRigaContratto && (!this.appConfig.isMobileApp || this.externalFornituraSelector());
    return isSingle ? this.lookUpOne(idRigaContratto) : this.lookUpAll();
  }

  /**
   * A missing contract gives an empty list, but is still passed to the validation, so the outcome
   * says why no reading can be entered.
   */
  private lookUpOne(idRigaContratto: number): Observable<Outcome> {
    return this.contratti
      .getDettaglio<FornituraLettura>(idRigaContratto, PROPERTIES_CONTRATTI, undefined, true)
      .pipe(
        map((fornitura) => ({
          forniture: fornitura ? [fornitura] : [],
          validation: validateFornitura(fornitura, this.codUtility()),
        })),
      );
  }

  /** Supplies whose period is closed are left out without a message. */
  private lookUpAll(): Observable<Outcome> {
    // Read once, so that the request and the later filter work with the same utility.
    const codUtility = this.codUtility();
    return this.contratti
      .getContratti<FornituraLettura>({
        idAnagrafiche: this.idAnagrafica === undefined ? [] : [this.idAnagrafica],
        macrostati: MACROSTATI_PER_LETTURA,
        properties: PROPERTIES_CONTRATTI,
        codUtility,
      })
      .pipe(
        map((rows) => rows.filter((row) => validateFornitura(row, codUtility) === 'valid')),
        map((forniture) => (forniture.length ? { forniture, validation: 'valid' } : NO_SUPPLIES)),
      );
  }

  /** Completes when the dialog is closed. */
  private showModal(): Observable<unknown> {
    const codUtility = this.codUtility();
    // The values are read at the moment of the press. Any utility other than gas gets the table
    // for electricity.
    const data: InserimentoLetturaModalData = {
      forniture: this.lookup.value()?.forniture ?? [],
      letturePrecedenti: this.letturePrecedenti(),
      tableConfig: codUtility === Utility.GAS ? this.tableConfig() : this.tableEnergiaConfig(),
      codUtility,
    };
    this.hasDialogFailed.set(false);
    this.isOpening.set(true);
    // With defer, an error thrown while opening also reaches catchError instead of ending the
    // stream of presses. The finalize stands before switchMap, so isOpening ends with the opening
    // itself. Placed after it, the flag would stay true until the dialog is closed.
    return defer(() =>
      this.dialog.open(
        () => import('./inserimento-lettura-modal.component').then((m) => m.InserimentoLetturaModalComponent),
        { data, width: '450px', autoFocus: false, panelClass: 'dalo-dialog' },
      ),
    ).pipe(
      finalize(() => this.isOpening.set(false)),
      switchMap((dialog) => dialog.afterClosed()),
      catchError(() => {
        // EMPTY completes the inner stream, so exhaustMap accepts the next press, which may come
        // from reload.
        this.hasDialogFailed.set(true);
        return EMPTY;
      }),
    );
  }
}
