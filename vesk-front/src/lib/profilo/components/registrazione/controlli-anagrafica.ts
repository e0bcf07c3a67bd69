import { AsyncValidatorFn, ValidationErrors } from '@angular/forms';
import { BehaviorSubject, Observable, catchError, forkJoin, map, of, tap } from 'rxjs';
import { REFUSED_UNCHECKED } from '@qor/forms/unchecked';
import { TipoPersona } from '@vesk-common/enums/tipo-persona';
import { isRefusal } from '@vesk-common/http/http-utils';
import { StickersSelection } from '@vesk-common/tags/stickers-selection';
import { checkStickers } from '@vesk-common/stickers/utils/check-stickers';
import { debouncedAsyncValidator } from '@vesk-common/validators/debounced-async-validator';
import { RegistrazioneService } from '../../services/registrazione.service';

/** What the server has told about the customer record of the new account. */
export interface AnagraficaRegistrazione {
  /** Absent until the server has found a record for the customer code. */
  idAnagrafica?: number;
  business: boolean;
  domestico: boolean;
  /** True when the new user is the holder of the record. */
  intestatario: boolean;
}

const UNKNOWN: AnagraficaRegistrazione = { business: false, domestico: false, intestatario: true };
const NO_DELAY = 0;

const custom = (text: string) => ({ custom: { text } });

/** A check without an answer blocks the form. A refused check lets the value pass, because another try would not help. */
const errorsOfFailure = (failure: unknown) => of(isRefusal(failure) ? null : REFUSED_UNCHECKED);

/** Reports `text` when the server answers `exists`. */
const refuseIf = (
  exists: boolean,
  answer: Observable<{ exists: boolean } | null | undefined>,
  text: string,
) =>
  answer.pipe(
    map((found) => (found?.exists === exists ? custom(text) : null)),
    catchError(errorsOfFailure),
  );

/** Async validators that ask the server about the codes in a sign-up. */
export class ControlliAnagrafica {
  readonly anagrafica$ = new BehaviorSubject(UNKNOWN);

  /** The customer code of the record. */
  private codice?: string;

  constructor(
    private readonly registrazione: RegistrazioneService,
    private readonly stickers?: StickersSelection,
  ) {}

  /** Finds the record, which the checks of tax codes and VAT numbers need. */
  readonly codiceCliente: AsyncValidatorFn = ({ value }) => {
    // The form repeats this check when it is drawn again. The record must keep what is known of its holder.
    if (value === this.codice) {
      return of(null);
    }
    this.forget();
    return this.registrazione.getAnagraficaInfoByCodiceCliente(value).pipe(
      map((found) => {
        if (!found?.idAnagrafica || !checkStickers(this.stickers, found.stickersBitMask)) {
          return { wrong: true };
        }
        const business = found.tipoPersona === TipoPersona.Giuridica;
        const { idAnagrafica } = found;
        this.codice = value;
        this.anagrafica$.next({ idAnagrafica, business, domestico: !business, intestatario: true });
        return null;
      }),
      // Without a record no account can be opened.
      catchError((failure) => of(isRefusal(failure) ? { wrong: true } : REFUSED_UNCHECKED)),
    );
  };

  /** Refuses a user who already has an account for the record. Also finds out whether the user is its holder. */
  readonly codiceFiscale = this.checkWithRecord((idAnagrafica, cfisc) => {
    const { domestico } = this.anagrafica$.value;
    const holder$ = domestico ? this.registrazione.existsMatchAnagrafica(idAnagrafica, cfisc) : of(null);
    return forkJoin([
      refuseIf(
        true,
        this.registrazione.alreadyExistsUserInAnagrafica(idAnagrafica, cfisc),
        'Esiste già un account associato a questo codice fiscale',
      ),
      // The answer about the holder counts even if the first check fails.
      holder$.pipe(
        tap((holder) => holder && this.setIntestatario(holder.exists)),
        map(() => null),
        catchError(errorsOfFailure),
      ),
    ]).pipe(map(([errors, unchecked]) => errors ?? unchecked));
  });

  readonly codiceFiscaleIntestatario = this.checkWithRecord((idAnagrafica, cfisc) =>
    refuseIf(
      false,
      this.registrazione.existsMatchAnagrafica(idAnagrafica, cfisc),
      'Il codice fiscale non corrisponde con il codice cliente inserito',
    ),
  );

  readonly partitaIva = this.checkWithRecord((idAnagrafica, piva) =>
    refuseIf(
      false,
      this.registrazione.existsMatchAnagrafica(idAnagrafica, null, piva),
      'La partita Iva non corrisponde con il codice cliente inserito',
    ),
  );

  readonly username = debouncedAsyncValidator((username: string) =>
    this.registrazione
      .existsUsername(username)
      .pipe(map((taken) => (taken?.exists ? custom("L'username non è disponibile") : null))),
  );

  forget(): void {
    this.codice = undefined;
    this.anagrafica$.next(UNKNOWN);
  }

  private setIntestatario(intestatario: boolean): void {
    this.anagrafica$.next({ ...this.anagrafica$.value, intestatario });
  }

  /** Passes while the record is unknown. */
  private checkWithRecord(
    check: (idAnagrafica: number, value: string) => Observable<ValidationErrors | null>,
  ): AsyncValidatorFn {
    return debouncedAsyncValidator((value: string) => {
      const { idAnagrafica } = this.anagrafica$.value;
      return idAnagrafica ? check(idAnagrafica, value) : of(null);
    }, NO_DELAY);
  }
}
