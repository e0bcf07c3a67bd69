import { HttpErrorResponse } from '@angular/common/http';
import {
  Directive,
  ElementRef,
  Injector,
  OnInit,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { MatDialogRef } from '@angular/material/dialog';
import { Store } from '@ngrx/store';
import { endOfDay, startOfDay, subDays } from 'date-fns';
import { EMPTY, Observable, Subject, catchError, map, of, switchMap, take } from 'rxjs';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { staysOpen } from '@qor/dialog/stays-open';
import { goToFirstError } from '@qor/forms/first-error';
import { getConfig } from '@vesk-common/config/store/config.selectors';
import { Utility } from '@vesk-common/enums/fornitura';
import { Loaded } from '@vesk-common/loading/loaded';
import { TableConfig } from '@vesk-common/table/models/table-config';
import { Sede } from '@vesk-front/sede/models/sede';
import { SediService } from '@vesk-front/sede/services/sedi.service';
import { FornituraLettura } from '../../../models/fornitura-lettura';
import { LetturaRefusal, LetturaSaveBody } from '../../../models/lettura-save-body';
import { FieldRefusal, RegisterRules, Registri } from './registri';

export enum LetturaStatoForm {
  insert,
  saving,
  success,
  error,
}

const SUBMISSION_GAP_MS = 1000;
const DATA_NOT_VALID: FieldRefusal<never> = { control: 'data', errors: { wrong: true } };

/**
 * What the forms for gas and for electricity share: the supply with its meter, the day, and how a reading is
 * sent and refused. The registers, named `R`, are theirs.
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
  /** Set when the form stands in a dialog. */
  readonly dialogRef = input<MatDialogRef<unknown>>();
  readonly letturePrecedenti = input<number | string>();
  /** Of the earlier readings, which come all at once. */
  readonly tableConfig = input<TableConfig, TableConfig | undefined>(
    { rowsPerPage: 0 },
    { transform: (config) => ({ ...config, rowsPerPage: 0 }) },
  );
  /** Also when no answer came: the server may have the reading. */
  readonly submitted = output<B>();
  /** In a page: the customer has read that the reading was sent. */
  readonly closed = output<void>();

  readonly stato = signal(LetturaStatoForm.insert);
  readonly errorResponse = signal<LetturaRefusal | null>(null);
  /** Without the server's word nobody knows whether the reading was stored. */
  readonly isAnswered = signal(true);
  /** The meter of the chosen supply is known: a reading can be sent. */
  readonly hasSede = signal(false);
  /** The same, for `zel-load-state`. */
  readonly hasFailed = signal(false);
  readonly isLoading = computed(() => Boolean(this.selected()) && !this.hasSede() && !this.hasFailed());
  readonly selected = signal<FornituraLettura | null>(null);

  readonly data = new FormControl<Date | null>({ value: new Date(), disabled: true }, Validators.required);
  readonly fornitura = new FormControl<FornituraLettura | null>(null, Validators.required);
  readonly sendNotifica = new FormControl({ value: false, disabled: true }, { nonNullable: true });
  readonly form = new FormGroup<Record<string, AbstractControl>>({
    data: this.data,
    fornitura: this.fornitura,
    sendNotifica: this.sendNotifica,
  });

  abstract readonly codUtility: Utility;
  /** The title, and what follows "Lettura inserita". */
  abstract readonly texts: { title: string; success: string };

  private readonly host: HTMLElement = inject(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  protected readonly sedi = inject(SediService);
  protected readonly config = inject(Store).selectSignal(getConfig)().config;

  private readonly selections = new Subject<FornituraLettura | null>();
  private readonly today = new Date();
  private lastSubmission = 0;
  /** An earlier try had no answer: what the server refuses now it may have stored then. */
  private isUnsure = false;

  /** The days on which the meter may have been read: never a later one than today. */
  readonly dataFilter = computed(() => {
    const last = endOfDay(this.today);
    const fornitura = this.selected();
    const first = fornitura ? fornitura.finestraLetturaDal : startOfDay(subDays(this.today, 7));
    const hasFirst = first && !this.config?.zelLetturaFuoriFinestraEnabled;
    return (day: Date | null) => !day || (day <= last && (!hasFirst || day >= first));
  });

  protected abstract readonly registri: Registri<R>;
  protected abstract loadSheet(idsede: number): Observable<S | null | undefined>;
  /** The rules of the registers that this meter has; the others leave the screen and lose their value. */
  protected abstract readSheet(sheet: S): RegisterRules<R>;
  protected abstract refusalOf(key: string): FieldRefusal<R> | undefined;
  protected abstract readings(): Omit<B, keyof LetturaSaveBody>;
  protected abstract save(lettura: B): Observable<unknown>;
  /** Whether the newest reading on the server is this one. */
  protected abstract isNewest(lettura: B): Observable<boolean>;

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
      this.fornitura.setValue(only);
      this.onFornituraChanged();
    }
  }

  onFornituraChanged(): void {
    const fornitura = this.fornitura.value;
    this.isUnsure = false;
    this.hasSede.set(false);
    this.hasFailed.set(false);
    this.selected.set(fornitura);
    this.selections.next(fornitura);
    if (!fornitura) {
      this.form.reset({ data: new Date() });
    }
  }

  /** Asks for the meter again. */
  reload(): void {
    this.onFornituraChanged();
  }

  onSubmit(): void {
    // Every field tells what it lacks, and none any more what an earlier refusal said.
    this.form.markAllAsTouched();
    Object.values(this.form.controls).forEach((control) => control.updateValueAndValidity());
    const now = Date.now();
    const fornitura = this.fornitura.value;
    const isBusy = this.stato() === LetturaStatoForm.saving || now - this.lastSubmission < SUBMISSION_GAP_MS;
    if (isBusy || this.form.invalid || !this.hasSede() || !fornitura) {
      this.showFirstError();
      return;
    }
    this.lastSubmission = now;
    this.stato.set(LetturaStatoForm.saving);
    const lettura = {
      data: this.data.value,
      idRigaContratto: fornitura.idrigaContratto,
      idSede: fornitura.idsede,
      ...this.readings(),
      sendNotifica: this.sendNotifica.value,
      tipo: fornitura.tipoLettura ?? null,
    } as B;
    this.subscribe(
      this.save(lettura).pipe(
        catchError((failure: HttpErrorResponse) => this.findStored(lettura, failure)),
        staysOpen(this.dialogRef()),
      ),
      () => {
        this.isUnsure = false;
        this.stato.set(LetturaStatoForm.success);
        this.submitted.emit(lettura);
      },
      (failure) => this.refuse(failure as HttpErrorResponse, lettura),
    );
  }

  onRetryClick(): void {
    this.lastSubmission = 0;
    this.errorResponse.set(null);
    this.stato.set(LetturaStatoForm.insert);
  }

  /** In a page the filled form comes back. */
  close(): void {
    const dialog = this.dialogRef();
    if (dialog) {
      dialog.close();
    } else {
      this.stato.set(LetturaStatoForm.insert);
      this.closed.emit();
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

  private showFirstError(): void {
    goToFirstError(this.host, this.injector);
  }

  /** After a try without an answer the reading may have arrived, whatever this failure says. */
  private findStored(lettura: B, failure: HttpErrorResponse): Observable<unknown> {
    const mayBeStored = this.isUnsure || !failure.status;
    return (mayBeStored ? this.isNewest(lettura) : of(false)).pipe(
      take(1),
      catchError(() => of(false)),
      map((isStored) => {
        if (!isStored) {
          throw failure;
        }
      }),
    );
  }

  /** What no field on the screen can tell is told of the whole reading. */
  private refuse({ status, error }: HttpErrorResponse, lettura: B): void {
    if (!status) {
      this.isUnsure = true;
      this.submitted.emit(lettura);
    }
    this.isAnswered.set(!this.isUnsure);
    const refusal: LetturaRefusal | null = status ? error : null;
    const told = Object.keys(refusal?.errors ?? {}).filter((key) => {
      const found = key === 'dataNotValid' ? DATA_NOT_VALID : this.refusalOf(key);
      const control = found && this.form.get(found.control);
      if (!control?.enabled) {
        return false;
      }
      control.setErrors(found!.errors);
      return true;
    });
    this.errorResponse.set(refusal);
    this.stato.set(told.length ? LetturaStatoForm.insert : LetturaStatoForm.error);
    this.showFirstError();
  }
}
