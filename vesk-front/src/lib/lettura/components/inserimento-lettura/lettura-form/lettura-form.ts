import { HttpErrorResponse } from '@angular/common/http';
import {
  DestroyRef,
  Directive,
  OnInit,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl, FormControl, ValidationErrors, Validators } from '@angular/forms';
import { MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { endOfDay, subDays } from 'date-fns';
import { EMPTY, Observable, Subject, catchError, finalize, map, of, switchMap, throwError } from 'rxjs';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { today$ } from '@qor/dates/today';
import { FormActions, whenValid } from '@qor/forms/form-context';
import { QorFormGroup } from '@qor/forms/form-group';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { Utility } from '@vesk-common/enums/fornitura';
import { AuthHttpService } from '@vesk-common/http/auth-http.service';
import { Loaded } from '@vesk-common/loading/loaded';
import { Sending } from '@vesk-common/sending/sending';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { Sede } from '@vesk-front/sede/models/sede';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { FornituraLettura } from '../../../models/fornitura-lettura';
import { LetturaRefusal, LetturaSaveBody } from '../../../models/lettura-save-body';
import { LetturaService } from '../../../services/lettura.service';
import { FieldRefusal, RegisterRules, Registri } from './registri';

const SUBMISSION_GAP_MS = 1000;
const DATA_NOT_VALID: FieldRefusal<never> = { control: 'data', errors: { wrong: true } };

/**
 * The shared part of the forms for gas and electricity: supply, meter, date, and sending. `R` are the names of their
 * registers.
 */
@Directive()
export abstract class LetturaForm<
  R extends string = string,
  S = unknown,
  B extends LetturaSaveBody = LetturaSaveBody,
>
  extends ReactiveComponent
  implements OnInit, Loaded
{
  readonly forniture = input<FornituraLettura[]>([]);
  /** Present if the form is in a dialog. */
  readonly dialogRef = input<MatDialogRef<unknown>>();
  readonly letturePrecedenti = input<number | string>();
  /** The table of earlier readings, on a single page. */
  readonly tableConfig = input<TableConfig, TableConfig | undefined>(
    { rowsPerPage: 0 },
    { transform: (config) => ({ ...config, rowsPerPage: 0 }) },
  );
  readonly submitted = output<B>();

  readonly sending = new Sending();
  readonly actions: FormActions = { save: whenValid(() => this.send()) };
  /** True if the reading was saved, but the requested notice could not be sent. */
  readonly lacksNotice = signal(false);
  /** True once the meter of the chosen supply has loaded. Only then can a reading be sent. */
  readonly hasSede = signal(false);
  /** True if the meter could not be loaded. */
  readonly hasFailed = signal(false);
  readonly isLoading = computed(() => Boolean(this.selected()) && !this.hasSede() && !this.hasFailed());

  readonly data = new FormControl<Date | null>({ value: new Date(), disabled: true }, Validators.required);
  /** The id of the contract line. The supplies themselves are new objects after each reading. */
  readonly fornitura = new FormControl<number | null>(null, Validators.required);
  readonly sendNotifica = new FormControl({ value: false, disabled: true }, { nonNullable: true });
  readonly form = new QorFormGroup<Record<string, AbstractControl>>({
    data: this.data,
    fornitura: this.fornitura,
    sendNotifica: this.sendNotifica,
  });

  private readonly idRigaContratto = toSignal(this.fornitura.valueChanges, { initialValue: null });
  readonly selected = computed(
    () => this.forniture().find(({ idrigaContratto }) => idrigaContratto === this.idRigaContratto()) ?? null,
  );

  abstract readonly codUtility: Utility;
  /** The title of the form, and the message after "Lettura inserita". */
  abstract readonly texts: { title: string; success: string };

  protected readonly letture = inject(LetturaService);
  private readonly sedi = inject(SediService);
  private readonly apollo = inject(AuthHttpService).apollo;
  private readonly component = inject(DestroyRef);
  protected readonly config = inject(Store).selectSignal(getConfig)().config;

  private readonly selections = new Subject<FornituraLettura | null>();
  private readonly today = toSignal(today$, { requireSync: true });
  private lastSubmission = 0;

  /** Accepts the days on which the meter may have been read, up to today. */
  readonly dataFilter = computed(() => {
    const last = endOfDay(this.today());
    const fornitura = this.selected();
    const first = fornitura ? fornitura.finestraLetturaDal : subDays(this.today(), 7);
    const hasFirst = first && !this.config?.zelLetturaFuoriFinestraEnabled;
    return (day: Date | null) => !day || (day <= last && (!hasFirst || day >= first));
  });

  protected abstract readonly registri: Registri<R>;
  protected abstract loadSheet(idsede: number): Observable<S | null | undefined>;
  /** The rules of the meter's registers. Other registers are hidden and cleared. */
  protected abstract readSheet(sheet: S): RegisterRules<R>;
  protected abstract refusalOf(key: string): FieldRefusal<R> | undefined;
  protected abstract readings(): Omit<B, keyof LetturaSaveBody>;
  protected abstract save(lettura: B): Observable<unknown>;

  constructor() {
    super();
    // If the chosen supply is no longer offered, the form is cleared.
    effect(() => {
      if (this.idRigaContratto() && !this.selected()) {
        untracked(() => this.onFornituraChanged());
      }
    });
    // The date is today until the customer changes it, also after midnight.
    effect(() => {
      if (Number(this.data.value) < Number(this.today()) && this.data.pristine) {
        this.data.setValue(new Date());
      }
    });
    // Lists are read again when the customer leaves the outcome. Before that, the supply could disappear from the page,
    // together with this form and its outcome.
    effect((onCleanup) => {
      if (this.sending.state() === 'done' || this.sending.hasFailed()) {
        onCleanup(() => this.apollo.forget());
      }
    });
  }

  ngOnInit(): void {
    this.subscribe(
      this.selections.pipe(
        switchMap((fornitura) =>
          fornitura ? this.loadSheet(fornitura.idsede).pipe(catchError(() => of(null))) : EMPTY,
        ),
      ),
      (sheet) => (sheet ? this.applySheet(sheet) : this.hasFailed.set(true)),
    );
    const [only, ...others] = this.forniture();
    if (only?.canInsertLettura && !others.length) {
      this.fornitura.setValue(only.idrigaContratto);
      this.onFornituraChanged();
    }
  }

  onFornituraChanged(): void {
    const fornitura = this.selected();
    // A reading of another meter can be sent at once.
    this.allowRetry();
    this.sending.forget();
    this.hasSede.set(false);
    this.hasFailed.set(false);
    this.selections.next(fornitura);
    if (!fornitura) {
      this.form.reset({ data: new Date() });
    }
  }

  /** Loads the meter again. */
  reload(): void {
    this.onFornituraChanged();
  }

  /** Closes the dialog. On a page, the filled form is shown again. */
  close(): void {
    const dialog = this.dialogRef();
    if (dialog) {
      dialog.close();
    } else {
      this.sending.reopen();
    }
  }

  protected loadSede(idsede: number, properties: string[]): Observable<Sede> {
    return this.sedi.getDettaglio(idsede, properties);
  }

  protected createRegistri(names: readonly R[]): Registri<R> {
    const registri = names.map((name) => {
      const control = new FormControl<number | null>({ value: null, disabled: true });
      this.form.addControl(name, control);
      return [name, control];
    });
    return Object.fromEntries(registri);
  }

  private applySheet(sheet: S): void {
    const rules = this.readSheet(sheet);
    for (const name of Object.keys(this.registri) as R[]) {
      const control = this.registri[name];
      control.setValidators(rules[name] ?? null);
      if (rules[name]) {
        control.enable();
      } else {
        control.reset();
        control.disable();
      }
    }
    this.data.enable();
    this.sendNotifica.enable();
    this.hasSede.set(true);
  }

  private send(): Observable<unknown> | void {
    const fornitura = this.selected();
    const now = Date.now();
    if (!fornitura || !this.hasSede() || now - this.lastSubmission < SUBMISSION_GAP_MS) {
      return;
    }
    this.lastSubmission = now;
    const lettura = {
      data: this.data.value,
      idRigaContratto: fornitura.idrigaContratto,
      idSede: fornitura.idsede,
      ...this.readings(),
      sendNotifica: this.sendNotifica.value,
      tipo: fornitura.tipoLettura ?? null,
    } as B;
    const hasNotice = this.save(lettura).pipe(
      map(() => true),
      catchError((refusal: HttpErrorResponse) => {
        const { letturaSaved, notificaSent } = refusal.error?.data ?? {};
        return letturaSaved ? of(notificaSent === true) : throwError(() => refusal);
      }),
      // If the customer has left before the answer, lists are read again at once.
      finalize(() => this.component.destroyed && this.apollo.forget()),
    );
    return this.sending.run(hasNotice, {
      done: (hasNotice) => {
        this.lacksNotice.set(!hasNotice);
        this.submitted.emit(lettura);
      },
      refused: ({ error }) => this.form.refuse(this.errorsOf(error)) || this.allowRetry(),
      unanswered: () => this.allowRetry(),
    });
  }

  private allowRetry(): void {
    this.lastSubmission = 0;
  }

  private errorsOf(refusal: LetturaRefusal | null): Record<string, ValidationErrors> {
    const refusals = Object.keys(refusal?.errors ?? {}).flatMap(
      (key) => (key === 'dataNotValid' ? DATA_NOT_VALID : this.refusalOf(key)) ?? [],
    );
    return Object.fromEntries(refusals.map(({ control, errors }) => [control, errors]));
  }
}
