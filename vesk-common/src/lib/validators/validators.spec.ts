/*
 * Runs the validators on real form controls, mostly from tables of inputs and expected errors. The
 * server checks use fake timers, so the typing pause can be measured to the millisecond.
 * Validators that read other fields need their control inside a group first.
 */
import { FormControl, FormGroup } from '@angular/forms';
import { EMPTY, NEVER, Observable, of, throwError } from 'rxjs';
import { isUnchecked } from '@qor/forms/unchecked';
import { createFormControlDependency } from './create-dependency';
import { debounceTiming, debouncedAsyncValidator } from './debounced-async-validator';
import { DEFAULT_DIACRITICS_REMOVAL_MAP } from './diacritics';
import { equalsValidator } from './equals-validator';
import { _getNameCode, _getSurnameCode, fiscalCodeMatchNameSurnameValidator } from './fiscal-code.validator';
import { NumberDecimalValidator, NumberIntegerValidator } from './number-validator';

describe('equalsValidator', () => {
  it('follows the field that it repeats', () => {
    const password = new FormControl('');
    const repeated = new FormControl('', equalsValidator('password'));
    const form = new FormGroup({ password, repeated });
    // Angular doesn't check a control again when its sibling changes. Without this subscription,
    // the last `password.setValue` would leave the old error on `repeated`.
    createFormControlDependency(repeated, password).subscribe();

    password.setValue('Segreta1');
    expect(form.valid, 'an empty confirmation is for the required check').toBe(true);
    repeated.setValue('segreta1');
    expect(repeated.errors).toEqual({ equals: true });
    password.setValue('segreta1');
    expect(form.valid).toBe(true);
  });
});

describe('number validators', () => {
  // `NaN` fails because it equals nothing, not even its own floor, and `'3'` because a text is
  // never strictly equal to a number.
  it.each([
    [0, null],
    [-3, null],
    [null, null],
    [2.5, { number: { integer: true } }],
    [NaN, { number: { integer: true } }],
    ['3', { number: { integer: true } }],
  ])('whole number: %s', (value, errors) => {
    expect(NumberIntegerValidator(new FormControl(value))).toEqual(errors);
  });

  // The columns are maximum, value and errors. 3.141 has three decimals, one more than two allows,
  // while a missing maximum lets any number pass.
  it.each([
    [2, 3, null],
    [2, 3.14, null],
    [2, 3.141, { number: { decimal: true } }],
    [0, 3, null],
    [0, 3.5, { number: { decimal: true } }],
    [undefined, 3.14159, null],
  ])('at most %s decimals: %s', (maximum, value, errors) => {
    expect(NumberDecimalValidator(maximum)(new FormControl(value))).toEqual(errors);
  });
});

describe('fiscalCodeMatchNameSurnameValidator', () => {
  it('folds each letter once', () => {
    // Counts the keys of the map, ASCII letters included. A letter found both in the ranges and in
    // the further list counts once.
    expect(DEFAULT_DIACRITICS_REMOVAL_MAP.size).toBe(870);
  });

  // `Øre` folds to `Ore`, whose one consonant is followed by its vowels: `ROE`. Without any
  // letters the filler alone remains.
  it.each([
    ['Gatto', 'GTT'],
    ['Fo', 'FOX'],
    ['Città', 'CTT'],
    ["Dell'Orto", 'DLL'],
    ['Würstel', 'WRS'],
    ['Øre', 'ROE'],
    ['12', 'XXX'],
  ])('surname %s', (surname, code) => {
    expect(_getSurnameCode(surname).toUpperCase()).toBe(code);
  });

  // `Albero` has exactly three consonants and keeps them all. `Mare-Blu` has four, `M`, `R`, `B`
  // and `L`, so the `R` is skipped.
  it.each([
    ['Stella', 'SLL'],
    ['Albero', 'LBR'],
    ['Ape', 'PAE'],
    ['Al', 'LAX'],
    ['Mare-Blu', 'MBL'],
    ['Noël', 'NLO'],
  ])('name %s', (name, code) => {
    expect(_getNameCode(name).toUpperCase()).toBe(code);
  });

  // Gatto and Stella give `GTTSLL`. `GTTSL` is refused although it is right so far, because all
  // six letters must be there.
  it.each([
    ['gttsll80a01h501x', 'Stella', 'Gatto', null],
    ['GTTSTL80A01H501X', 'Stella', 'Gatto', { fiscalCode: { matchNameSurname: true } }],
    ['GTTSL', 'Stella', 'Gatto', { fiscalCode: { matchNameSurname: true } }],
    ['GTTSTL80A01H501X', '', 'Gatto', null],
    ['', 'Stella', 'Gatto', null],
  ])('tax code %s of %s %s', (code, name, surname, errors) => {
    const taxCode = new FormControl(code, fiscalCodeMatchNameSurnameValidator('name', 'surname'));
    // The validator passed when the control was created, as it had no parent. The group sets the
    // parent but doesn't check the control again, hence the explicit update below.
    new FormGroup({ name: new FormControl(name), surname: new FormControl(surname), taxCode });
    taxCode.updateValueAndValidity();
    expect(taxCode.errors).toEqual(errors);
  });
});

describe('debouncedAsyncValidator', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('asks once, for the last value', () => {
    const check = vi.fn((value: string) => of(value === 'maria' ? { taken: true } : null));
    const control = new FormControl('', null, debouncedAsyncValidator(check));
    // The values are set at 0, 100 and 200 ms, and the loop ends at 300. Each new value drops the
    // wait of the one before, so the check is due at 200 + 500 = 700 ms: 399 more is just too
    // early.
    for (const value of ['m', 'ma', 'maria']) {
      control.setValue(value);
      vi.advanceTimersByTime(100);
    }
    vi.advanceTimersByTime(399);
    expect(check).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1);
    expect(check.mock.calls).toEqual([['maria']]);
    expect(control.errors).toEqual({ taken: true });

    // An empty value is accepted at once, with neither a wait nor a call.
    control.setValue('');
    expect(control.status).toBe('VALID');
  });

  // The last column says whether the value passed without a completed check. That holds for a
  // failure and for a stream that ends silently, but not for one that is still running.
  it.each<[string, Observable<null>, string, boolean]>([
    ['finds nothing', of(null), 'VALID', false],
    ['fails', throwError(() => new Error('no connection')), 'VALID', true],
    ['ends without an answer', EMPTY, 'VALID', true],
    ['is still running', NEVER, 'PENDING', false],
  ])('a check that %s', (_case, reply, status, passedUnchecked) => {
    const control = new FormControl(
      '',
      null,
      debouncedAsyncValidator(() => reply, debounceTiming.fast),
    );
    control.setValue('maria');
    vi.advanceTimersByTime(debounceTiming.fast);
    expect(control.status).toBe(status);
    expect(isUnchecked(control)).toBe(passedUnchecked);
  });
});
