import { AsyncValidatorFn, ValidationErrors } from '@angular/forms';
import { BehaviorSubject, Observable, catchError, forkJoin, map, of, tap } from 'rxjs';
import { REFUSED_UNCHECKED } from '@qor/forms/unchecked';
import { TipoPersona } from '@vesk-common/enums/tipo-persona';
import { isRefusal } from '@vesk-common/http/http-utils';
import { StickersSelection } from '@vesk-common/tags/stickers-selection';
import { checkStickers } from '@vesk-common/stickers/utils/check-stickers';
import { debouncedAsyncValidator } from '@vesk-common/validators/debounced-async-validator';
import { RegistrazioneService } from '../../services/registrazione.service';

/** The customer record that an account is opened for, as far as the server has told. */
export interface AnagraficaRegistrazione {
  /** Absent until the customer code has led to a record. */
  idAnagrafica?: number;
  business: boolean;
  domestico: boolean;
  /** The new user is the holder. */
  intestatario: boolean;
}

const UNKNOWN: AnagraficaRegistrazione = { business: false, domestico: false, intestatario: true };
const AT_ONCE = 0;

const custom = (text: string) => ({ custom: { text } });

/** A check without an answer holds the form back. A refused one doesn't, because another try would not help. */
const refuseIf = (
  exists: boolean,
  answer: Observable<{ exists: boolean } | null | undefined>,
  text: string,
) =>
  answer.pipe(
    map((found) => (found?.exists === exists ? custom(text) : null)),
    catchError((failure) => of(isRefusal(failure) ? null : REFUSED_UNCHECKED)),
  );

/**
 * What the server says of the codes in a sign-up. As checks of the fields they hold the form back while they run, and
 * the answer about an older value is dropped.
 */
export class ControlliAnagrafica {
  readonly anagrafica$ = new BehaviorSubject(UNKNOWN);

  /** The customer code that has led to the record. */
  private codice?: string;

  constructor(
    private readonly registrazione: RegistrazioneService,
    private readonly stickers?: StickersSelection,
  ) {}

  /** Finds the record, on which all other checks depend. */
  readonly codiceCliente: AsyncValidatorFn = ({ value }) => {
    // A form that is drawn again checks again, and what is known of the holder must outlast that.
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

  /** The user has no account for the record yet; on the way it is found out whether the record is theirs. */
  readonly codiceFiscale = this.ofRecord((idAnagrafica, cfisc) => {
    const { domestico } = this.anagrafica$.value;
    const holder$ = domestico ? this.registrazione.existsMatchAnagrafica(idAnagrafica, cfisc) : of(null);
    return forkJoin([
      refuseIf(
        true,
        this.registrazione.alreadyExistsUserInAnagrafica(idAnagrafica, cfisc),
        'Esiste già un account associato a questo codice fiscale',
      ),
      // Its result is used even if the other check fails.
      holder$.pipe(
        tap((holder) => holder && this.tellHolder(holder.exists)),
        catchError(() => of(null)),
      ),
    ]).pipe(map(([errors]) => errors));
  });

  readonly codiceFiscaleIntestatario = this.ofRecord((idAnagrafica, cfisc) =>
    refuseIf(
      false,
      this.registrazione.existsMatchAnagrafica(idAnagrafica, cfisc),
      'Il codice fiscale non corrisponde con il codice cliente inserito',
    ),
  );

  readonly partitaIva = this.ofRecord((idAnagrafica, piva) =>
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

  private tellHolder(intestatario: boolean): void {
    this.anagrafica$.next({ ...this.anagrafica$.value, intestatario });
  }

  /** Passes while there is no record to compare with. */
  private ofRecord(
    check: (idAnagrafica: number, value: string) => Observable<ValidationErrors | null>,
  ): AsyncValidatorFn {
    return debouncedAsyncValidator((value: string) => {
      const { idAnagrafica } = this.anagrafica$.value;
      return idAnagrafica ? check(idAnagrafica, value) : of(null);
    }, AT_ONCE);
  }
}
