/*
 * Builds the validation rules of contract fields. Each factory gets an injector, in some cases
 * after a first call with parameters, and returns synchronous checks, server checks and a stream
 * that asks for a new check. Server checks go through `remoteCheck`, which delays them and turns a
 * failed call into a validation error. Rules that depend on other fields read them from the store
 * when they run and name the same fields in `revalidateOn`, otherwise an old verdict would outlive
 * the data it was based on.
 */
import { Injector } from '@angular/core';
import { ValidationErrors, ValidatorFn, Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { Observable, map, of, switchMap } from 'rxjs';
import { AdesioneRepository } from '@vesk-common/adesione/providers/adesione.repository';
import { debouncedAsyncValidator } from '@vesk-common/validators/debounced-async-validator';
import { formatValidator } from '@vesk-common/validators/format-validator';
import { FieldValidatorSet } from '@vesk-contracts/models/field-settings';
import { RegistrazioneService } from '../../profilo/services/registrazione.service';
import { ZELK_ERRORS } from '../const/zelk-errors';
import { splitSedeLuogo } from '../helpers/luogo';
import { ZelkStageAuthEnsurerService } from '../services/zelk-stage-auth-ensurer.service';
import { VALIDATION_DEBOUNCE, currentAdesione, refuseUnchecked, whenChanged } from './contract-values';
import { CodFiscFormatValidator, IbanFormatValidator, UsernameFormatValidator } from './formats';

/**
 * Replaces the 300 ms of `VALIDATION_DEBOUNCE` where a check is not to be delayed.
 */
const AT_ONCE = 0;
/** The legal form of public administrations. */
const PUBLIC_ADMINISTRATION = 'PA';
/** The errors of a membership card, by the `esito` of the server. */
const CARD_ERRORS: Partial<Record<number, keyof typeof ZELK_ERRORS>> = {
  11: 'codiceTesseraDorvInputMatch',
  12: 'codiceTesseraDorvNotFound',
};

/**
 * `refuseUnchecked` wraps the single call, so a failure becomes the result of that one check and
 * the next value is asked about as usual.
 */
const remoteCheck = (
  ask: (value: string) => Observable<ValidationErrors | null>,
  debounce = VALIDATION_DEBOUNCE,
) => debouncedAsyncValidator((value: string) => ask(value).pipe(refuseUnchecked), debounce);

/**
 * Only a strict `true` passes; null or undefined count as a refusal. The error carries the raw
 * answer, so `false` for `usernameExists` gives `{ usernameExists: false }`.
 */
const errorUnlessTrue = (error: keyof typeof ZELK_ERRORS) =>
  map((isValid: boolean) => (isValid === true ? null : ZELK_ERRORS[error].factory(isValid)));

/** Checks the format of a tax code, and on the server whether it matches the person if the template asks. */
export const CFISC_VALIDATOR_FACTORY =
  (tipoContatto: string, format = CodFiscFormatValidator) =>
  (injector: Injector): FieldValidatorSet => {
    const store = injector.get(Store);
    const check = (codiceFiscale: string) => {
      // Read inside the check, not when the rules are built, so that the request has the person's
      // present data.
      const { config, model } = currentAdesione(store);
      const { Nome, Cognome, NascitaData, NascitaLuogo, Sesso } = model[tipoContatto] ?? {};
      const isRequired = config?.template.settings[tipoContatto]?.CFisc?.validaCognomeNome;
      // `true` means no error here, not that the server agreed. Both names are needed for a
      // request, while birth date, birth place and sex may be missing and are sent as they are.
      if (!isRequired || !Nome || !Cognome) {
        return of(true);
      }
      // The birth place is one text with several parts: "IT|RM|7" gives the nation "IT" and the
      // municipality "7".
      const { IdNazione, IdComune } = splitSedeLuogo(NascitaLuogo);
      return injector.get(AdesioneRepository).getCfiscIsValid({
        codiceFiscale,
        nome: Nome as string,
        cognome: Cognome as string,
        dataNascita: NascitaData as Date | null,
        nazione: IdNazione,
        codiceComune: IdComune,
        sesso: Sesso as string | null,
      });
    };
    // The fields in `revalidateOn` are those that `check` reads from the model. A new one in the
    // request must be added here too.
    return {
      validators: format,
      asyncValidators: remoteCheck((codiceFiscale) =>
        check(codiceFiscale).pipe(errorUnlessTrue('cfiscValid')),
      ),
      revalidateOn: whenChanged(store, {
        [tipoContatto]: ['Nome', 'Cognome', 'NascitaData', 'NascitaLuogo', 'Sesso'],
      }),
    };
  };

/** The birth date of the customer must match the card. */
export function CODICE_TESSERA_DORV_VALIDATOR_FACTORY(injector: Injector): FieldValidatorSet {
  const store = injector.get(Store);
  const check = (codiceTessera: string) => {
    // May be missing; the card is then still sent to the server, without a birth date.
    const born = currentAdesione(store).model.ContattoLegale?.NascitaData as Date | null | undefined;
    // 11 and 12 have errors of their own. Any other `esito` of a refused card, such as 13, falls
    // back to `codiceTesseraDorvValid`, and the error holds the number.
    return injector
      .get(AdesioneRepository)
      .checkCodiceTesseraDorv(codiceTessera, born)
      .pipe(
        map(({ isValid, esito }) =>
          isValid ? null : ZELK_ERRORS[CARD_ERRORS[esito] ?? 'codiceTesseraDorvValid'].factory(esito),
        ),
      );
  };
  // There is no synchronous check, so the format of the card is left to the server.
  return {
    asyncValidators: remoteCheck(check),
    revalidateOn: whenChanged(store, { ContattoLegale: ['NascitaData'] }),
  };
}

/** The codes of public administrations have 6 characters, all others have 7. */
export function CODICE_DESTINATARIO_SDI_VALIDATOR_FACTORY(injector: Injector): FieldValidatorSet {
  const store = injector.get(Store);
  return {
    // The pattern is chosen at each run because the legal form can change after the rules are
    // built: "abc123" is wrong for a company and becomes right once the form is "PA".
    validators: (control) => {
      // A legal form that is not filled in yet counts as not public, so 7 characters are expected.
      const isPublic = currentAdesione(store).model.Anagrafica?.IdAnaForma === PUBLIC_ADMINISTRATION;
      return formatValidator(
        isPublic ? /^[\da-z]{6}$/i : /^[\da-z]{7}$/i,
        `Il codice destinatario ha ${isPublic ? 6 : 7} caratteri, solo lettere e numeri`,
      )(control);
    },
    revalidateOn: whenChanged(store, { Anagrafica: ['IdAnaForma'] }),
  };
}

/** The server reserves a free user name for this contract when it checks the name. */
export const USERNAME_VALIDATOR_FACTORY = (injector: Injector): FieldValidatorSet => ({
  validators: [UsernameFormatValidator, Validators.minLength(3), Validators.maxLength(20)],
  asyncValidators: remoteCheck((username) =>
    injector
      .get(ZelkStageAuthEnsurerService)
      .ensureStageAuth()
      .pipe(
        switchMap(({ IdStage }) => injector.get(AdesioneRepository).getUsernameExists(username, IdStage)),
        errorUnlessTrue('usernameExists'),
      ),
  ),
});

/**
 * Here a reply with `data` is the bad case: it describes the broken policy and becomes the value
 * of the error, such as `{ policy: { minLength: 8 } }`. No reply or no `data` means that the
 * password is accepted.
 */
export const PASSWORD_VALIDATOR_FACTORY = (injector: Injector): FieldValidatorSet => ({
  asyncValidators: remoteCheck((password) =>
    injector
      .get(RegistrazioneService)
      .checkPasswordPolicy(password)
      .pipe(map((reply) => (reply?.data ? ZELK_ERRORS.policy.factory(reply.data) : null))),
  ),
});

/**
 * Only the length is checked locally; whether the address is valid is up to the server.
 */
export const EMAIL_VALIDATOR_FACTORY = (injector: Injector): FieldValidatorSet => ({
  validators: Validators.maxLength(50),
  asyncValidators: remoteCheck((email) =>
    injector.get(AdesioneRepository).getEmailIsValid(email).pipe(errorUnlessTrue('emailValid')),
  ),
});

/**
 * Unlike the other server checks here, this one passes `AT_ONCE` as its delay.
 */
export const IBAN_VALIDATOR_FACTORY = (injector: Injector): FieldValidatorSet => ({
  validators: IbanFormatValidator,
  asyncValidators: remoteCheck(
    (iban) => injector.get(AdesioneRepository).getIbanIsValid(iban).pipe(errorUnlessTrue('ibanValid')),
    AT_ONCE,
  ),
});

/** The value must be the same as in another field. */
export const sameAs =
  (entity: string, field: string, ...validators: ValidatorFn[]) =>
  (injector: Injector): FieldValidatorSet => {
    const store = injector.get(Store);
    const isRepeated: ValidatorFn = ({ value }) => {
      // As long as the first field is empty there is nothing to compare, so any value passes.
      // After that the comparison is strict, and an empty repetition is an error.
      const first = currentAdesione(store).model[entity]?.[field];
      return !first || value === first ? null : { equals: true };
    };
    // Watches the first field, so that changing it also refuses a repetition that matched before.
    return {
      validators: [isRepeated, ...validators],
      revalidateOn: whenChanged(store, { [entity]: [field] }),
    };
  };

/** One of two fields is enough. `entity` and `field` name the other one. */
export const requiredWithout =
  (entity: string, field: string, validator: ValidatorFn) =>
  (injector: Injector): FieldValidatorSet => {
    const store = injector.get(Store);
    // Takes its own value from the control but the other one from the store, so filling in the
    // other field clears this error only through `revalidateOn`.
    const isEither: ValidatorFn = ({ value }) =>
      value || currentAdesione(store).model[entity]?.[field]
        ? null
        : ZELK_ERRORS.almenoPivaOCFisc.factory(value);
    return { validators: [validator, isEither], revalidateOn: whenChanged(store, { [entity]: [field] }) };
  };
