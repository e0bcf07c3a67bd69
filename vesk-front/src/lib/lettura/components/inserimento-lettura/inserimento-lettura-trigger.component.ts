import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  Injector,
  OnInit,
  inject,
  input,
  signal,
} from '@angular/core';
import { outputToObservable, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import {
  BehaviorSubject,
  EMPTY,
  Observable,
  Subject,
  catchError,
  delayWhen,
  exhaustMap,
  filter,
  from,
  map,
  of,
  startWith,
  switchMap,
  takeUntil,
  tap,
} from 'rxjs';
import { Utility } from '@vesk-common/enums/fornitura';
import { LoadStateComponent } from '@vesk-common/loading/components/load-state/load-state.component';
import { Loaded, injectAsk } from '@vesk-common/loading/loaded';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { APP_CONFIG } from '@vesk-common/tokens/app-config.token';
import { getIdAnagrafica } from '@vesk-common/utils/store-keys';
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

interface Outcome {
  forniture: FornituraLettura[];
  validation: Validation;
}

const NO_SUPPLIES: Outcome = { forniture: [], validation: 'noSupplies' };

/** Lets the customer send a meter reading, when a supply is open for one. */
@Component({
  selector: 'zel-inserimento-lettura, [zel-inserimento-lettura]',
  imports: [
    InserimentoLetturaButtonComponent,
    InserimentoLetturaEnergiaFormComponent,
    InserimentoLetturaGasFormComponent,
    LoadStateComponent,
  ],
  templateUrl: './inserimento-lettura-trigger.component.html',
  styleUrl: './inserimento-lettura-trigger.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InserimentoLetturaTriggerComponent implements OnInit, Loaded {
  readonly codUtility = input<string>(Utility.GAS);
  /** A button or card that opens the form; without it the form stands in the page. */
  readonly useModal = input(true);
  readonly useCard = input(false);
  readonly isCentered = input(false);
  readonly hideMessages = input(false);
  readonly idRigaContratto = input<number>();
  /** The page has a selector of supplies. In the phone app only then does the current one count. */
  readonly externalFornituraSelector = input<boolean>();
  readonly letturePrecedenti = input<number | string>();
  readonly tableConfig = input<TableConfig>();
  readonly tableEnergiaConfig = input<TableConfig>();

  private readonly store = inject(Store);
  private readonly contratti = inject(ContrattiService);
  private readonly appConfig = inject(APP_CONFIG);
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly idAnagrafica = this.store.selectSignal(getIdAnagrafica)();

  protected readonly gas = Utility.GAS;
  protected readonly forniture = signal<FornituraLettura[]>([]);
  protected readonly validation = signal<Validation | undefined>(undefined);
  /** Only the first lookup shows: later ones replace what is there. */
  readonly isLoading = signal(true);
  /** Where there is an outcome already, it stays. */
  readonly hasFailed = signal(false);
  private readonly ask = injectAsk(
    () => this.validation() !== undefined,
    () => this.submitted.next(null),
  );
  protected readonly submitted = new Subject<unknown>();
  protected readonly openModal = new Subject<void>();
  /** The form in the page tells that a reading was sent until the customer closes it: what is open now waits. */
  protected readonly isTold = new BehaviorSubject(true);

  ngOnInit(): void {
    this.store
      .select(getFornitura)
      .pipe(
        tap(() => {
          this.validation.set(undefined);
          this.isTold.next(true);
          this.hasFailed.set(false);
        }),
        map((fornitura) => this.ask(this.lookUp(fornitura), false)),
        switchMap((lookup) =>
          this.submitted.pipe(
            startWith(null),
            switchMap((lettura) =>
              lookup.pipe(
                delayWhen(() => this.isTold.pipe(filter(Boolean))),
                catchError(() => this.endLoading(lettura !== null)),
              ),
            ),
          ),
        ),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(({ forniture, validation }) => {
        this.isLoading.set(false);
        this.forniture.set(forniture);
        this.validation.set(validation);
      });
    this.openModal
      .pipe(
        exhaustMap(() => this.followModal()),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((lettura) => this.submitted.next(lettura));
  }

  protected holdOutcome(lettura: unknown): void {
    this.isTold.next(false);
    this.submitted.next(lettura);
  }

  reload(): void {
    this.hasFailed.set(false);
    if (this.validation()) {
      // Only the dialog has failed to open.
      this.openModal.next();
      return;
    }
    this.isLoading.set(true);
    this.submitted.next(null);
  }

  private lookUp({ local, global }: FornituraState): Observable<Outcome> {
    const idRigaContratto = this.idRigaContratto() || local.idRigaContratto || global.idRigaContratto;
    if (!idRigaContratto && (local.idSede || global.idSede)) {
      return of(NO_SUPPLIES);
    }
    const isSingle = idRigaContratto && (!this.appConfig.isMobileApp || this.externalFornituraSelector());
    return isSingle ? this.lookUpOne(idRigaContratto) : this.lookUpAll();
  }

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

  /** Lines whose period is closed are not offered, and not spoken of. */
  private lookUpAll(): Observable<Outcome> {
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

  /** What is sent from the dialog, until it closes. */
  private followModal(): Observable<unknown> {
    return from(import('./inserimento-lettura-modal.component')).pipe(
      switchMap(({ openLetturaModal }) => {
        const codUtility = this.codUtility();
        const dialog = openLetturaModal(this.injector, {
          forniture: this.forniture(),
          letturePrecedenti: this.letturePrecedenti(),
          tableConfig: codUtility === Utility.GAS ? this.tableConfig() : this.tableEnergiaConfig(),
          codUtility,
        });
        this.hasFailed.set(false);
        return outputToObservable(dialog.componentInstance.submitted).pipe(takeUntil(dialog.afterClosed()));
      }),
      // Its script could not be loaded.
      catchError(() => {
        this.hasFailed.set(true);
        return EMPTY;
      }),
    );
  }

  /** After a reading nobody knows which supplies are still open for one. */
  private endLoading(isOutdated: boolean): Observable<never> {
    if (isOutdated) {
      this.validation.set(undefined);
    }
    this.isLoading.set(false);
    this.hasFailed.set(!this.validation());
    return EMPTY;
  }
}
