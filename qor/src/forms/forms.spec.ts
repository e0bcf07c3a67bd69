/*
 * Exercises form groups and their controls without drawing them: rules that hide, lock or check
 * fields, lists that drop values, and calls that a form waits for before it is sent. A test builds
 * fields with `control` and puts them in a `QorFormGroup`, whose construction already starts the
 * rules, then reads values, status and notices. Subjects play the part of lists and servers, so
 * many effects can be read at once. A verdict on validity that follows a later status change comes
 * a microtask afterwards, which is why such tests await a resolved promise first.
 */
import { Type } from '@angular/core';
import { AsyncValidatorFn, Validators } from '@angular/forms';
import {
  BehaviorSubject,
  EMPTY,
  NEVER,
  Subject,
  firstValueFrom,
  map,
  of,
  startWith,
  switchMap,
  throwError,
} from 'rxjs';
import { repeatedCalls } from '../http/repeated-calls';
import { PartialListItemProvider } from '../select/partial-list-item-provider';
import { QorFormContext } from './form-context';
import { ControlOptions, ControlRenderConfig, OptionSource, QorFormControl } from './form-control';
import { QorFormGroup } from './form-group';
import { validityAfterChecks } from './form-state';
import { followSiblings, observeFormValue } from './follow-siblings';

/**
 * No component is created in these tests, so `Type`, which at run time is just `Function`, is
 * enough to fill both component fields.
 */
const drawn = { configuration: null, controlComponent: Type, controlReadonlyComponent: Type };
/**
 * The keys of `renderer` are spread last and win over `drawn`, so a test can pass `items` or
 * `configuration` alone.
 */
const control = (value: unknown, options?: ControlOptions, renderer: Partial<ControlRenderConfig> = {}) =>
  new QorFormControl(value, '', { ...drawn, ...renderer }, options);
const item = <T>(value: T) => ({ value, label: '' });
/**
 * Made for the `hidden` option: it gives true while the named field holds something else, so
 * `isNot('bank', 'new')` shows a field only while `bank` is 'new'.
 */
const isNot = (name: string, value: unknown) => observeFormValue(name, (held) => held !== value);

describe('a form', () => {
  it('checks and sends no field that a rule hides', () => {
    // Both rules hide their field at first, because `bank` holds 'old'. Hiding takes `iban` out of
    // `value`, while the explicit `disabled: false` keeps `holder` in it, though its `required`
    // must not count either.
    const form = new QorFormGroup({
      iban: control('', { required: true, hidden: isNot('bank', 'new') }),
      holder: control('Maria', { required: true, hidden: isNot('bank', 'new'), disabled: false }),
      bank: control('old'),
    });
    expect(form.valid).toBe(true);
    expect(form.value).toEqual({ bank: 'old', holder: 'Maria' });
    expect(form.controls.iban.hidden()).toBe(true);

    form.patchValue({ bank: 'new', holder: '' });
    expect([form.controls.iban.hidden(), form.controls.iban.invalid, form.controls.holder.invalid]).toEqual([
      false,
      true,
      true,
    ]);
    // Hiding the fields again lifts their errors but resets nothing: without `resetOnHide`,
    // `holder` keeps the empty text it was given while visible.
    form.patchValue({ bank: 'old' });
    expect([form.valid, form.getRawValue().holder]).toEqual([true, '']);
  });

  it('shows no error in a field that has just appeared', () => {
    const kind = control('other');
    const name = control('', { required: true, resetOnHide: true, hidden: isNot('kind', 'other') });
    const form = new QorFormGroup({ kind, name });
    // Hides `name` and shows it again. `meanwhile` runs in between, while the field is hidden.
    const reappear = (meanwhile = () => {}) => {
      kind.setValue('own');
      meanwhile();
      kind.setValue('other');
      return [name.value, name.invalid, name.touched, name.dirty];
    };
    name.setValue('Anna');
    name.markAsDirty();
    name.markAsTouched();
    // The reset value is null, so the required field is invalid again. It counts as neither
    // touched nor dirty, and that is what keeps the error from being shown.
    expect(reappear()).toEqual([null, true, false, false]);
    // Angular's `markAllAsTouched` reaches disabled children too, so a field can become touched
    // while it is hidden. That mark must not survive its return.
    expect(reappear(() => form.markAllAsTouched())).toEqual([null, true, false, false]);
  });

  it('emits one change for a patch, after all controls have their values', () => {
    const inner = new QorFormGroup({ town: control('Roma') });
    const form = new QorFormGroup({ province: control('RM'), inner });
    const seen: unknown[] = [];
    // The text is a snapshot of all values at the moment of the emission. The first one comes on
    // subscription, before the patch.
    followSiblings(form.controls.province, (all) => JSON.stringify(all)).subscribe((all) => seen.push(all));
    inner.valueChanges.subscribe(() => seen.push(form.getRawValue().province));
    form.patchValue({ province: 'RE', inner: { town: 'Reggio' } });
    // Two controls change, but the follower adds a single entry for the patch, and it comes after
    // the inner group has told its own listeners.
    expect(seen).toEqual([
      '{"province":"RM","inner":{"town":"Roma"}}',
      'RE',
      '{"province":"RE","inner":{"town":"Reggio"}}',
    ]);
    expect(form.pristine).toBe(true);
  });

  it('emits several followed fields together when one of them changes', () => {
    const form = new QorFormGroup({ province: control('RE'), town: control('Carpi'), street: control('') });
    const seen: unknown[] = [];
    // The selector returns a fresh array at each call, so the pair has to be compared by its
    // content. Compared by identity, the patch of `street` would add a second ['RE', 'Carpi'].
    followSiblings(form.controls.street, ({ province, town }) => [province, town]).subscribe((place) =>
      seen.push(place),
    );
    form.patchValue({ street: 'Via Roma' });
    // Both fields change in one patch, so the mixed pair ['MO', 'Carpi'] must not be seen.
    form.patchValue({ province: 'MO', town: 'Modena' });
    expect(seen).toEqual([
      ['RE', 'Carpi'],
      ['MO', 'Modena'],
    ]);
  });

  it('converts stored values when it takes and gives them', () => {
    const conversion = {
      fromStored: (text: unknown) => String(text).split(','),
      toStored: (list: unknown) => String(list),
    };
    // Conversions are keyed by the name of the control. `value` gives the converted list ['1',
    // '2'], while `getRawValue` turns it back into the stored '1,2'.
    const site = new QorFormGroup({ days: control([]) }, undefined, undefined, { days: conversion });
    const form = new QorFormGroup({ site });
    form.patchValue({ site: { days: '1,2' } });
    // A nested group that is patched with `undefined` keeps what it has, so both results below
    // still come from the first patch.
    form.patchValue({ site: undefined });
    expect([form.value, form.getRawValue()]).toEqual([
      { site: { days: ['1', '2'] } },
      { site: { days: '1,2' } },
    ]);
  });

  it('checks only the editable controls of a read-only group', () => {
    // The third argument makes the group read-only, and the `readonly: false` of `documents`
    // overrides it for that field. `subject` has to be `valid` although it is empty: a disabled
    // control would give false there, so read-only means enabled but unchecked.
    const form = new QorFormGroup(
      {
        subject: control('', { required: true }),
        documents: control(null, { required: true, readonly: false }),
      },
      undefined,
      true,
    );
    expect([form.controls.subject.valid, form.controls.documents.valid]).toEqual([true, false]);
    form.setReadonly(false);
    expect(form.controls.subject.valid).toBe(false);
  });

  it('restarts the rules of a control in another group, and stops them when the form is closed', () => {
    const moved = control('', { hidden: isNot('kind', 'b') });
    // In this first group the rule hides `moved`, because `kind` is 'a'. Afterwards the rule must
    // follow the `kind` of the second group, which is 'b'.
    new QorFormGroup({ moved, kind: control('a') });
    const form = new QorFormGroup({ moved, kind: control('b') });
    expect(moved.hidden()).toBe(false);
    form.stop();
    form.patchValue({ kind: 'c' });
    expect(moved.hidden()).toBe(false);
    // Starting again catches up with the value that was set while the rules stood still: `kind` is
    // 'c' by now, so the field gets hidden.
    form.start();
    expect(moved.hidden()).toBe(true);
  });

  it('adds and removes the validator of a rule, but keeps other validators', () => {
    // Both fields share this rule, which hands over `Validators.required` itself. When it
    // withdraws the function, `strict` must still be checked because of its own `required` option.
    const rule = new BehaviorSubject<typeof Validators.required | null>(Validators.required);
    const options = { dynamicValidators: rule };
    const form = new QorFormGroup({
      plain: control('', options),
      strict: control('', { ...options, required: true }),
    });
    expect([form.controls.plain.valid, form.controls.strict.valid]).toEqual([false, false]);
    rule.next(null);
    expect([form.controls.plain.valid, form.controls.strict.valid]).toEqual([true, false]);
  });

  it('limits the length of a text that the customer types, but of no stored one', () => {
    const phone = control(null, {}, { configuration: { maxLength: 20 } });
    const form = new QorFormGroup({ phone });
    // The text has 25 characters, five more than the limit, but loading does not make the field
    // dirty, so the limit is not applied.
    form.load({ phone: '0522 694111 - 335 1234567' });
    expect(phone.valid).toBe(true);
    // The mark has to come before the value: Angular validates within `setValue`, and
    // `markAsDirty` alone starts no new check.
    phone.markAsDirty();
    phone.setValue('0522 694111 - 335 123456');
    expect(phone.errors).toEqual({ maxlength: { requiredLength: 20, actualLength: 24 } });
  });

  it('runs validators again when `revalidateOn` emits, without a value change', () => {
    const limit = new BehaviorSubject(1);
    const form = new QorFormGroup({
      sites: control([1, 2], {
        // The validator reads the limit when it runs. With limit 1 the two sites are too many.
        // `next(2)` stores the new limit before it notifies, so the check that it triggers sees 2
        // and passes.
        validators: ({ value }) => (value.length > limit.value ? { max: true } : null),
        revalidateOn: limit,
      }),
    });
    const told = vi.fn();
    form.valueChanges.subscribe(told);
    expect(form.valid).toBe(false);
    limit.next(2);
    expect([form.valid, told.mock.calls.length]).toEqual([true, 0]);
  });

  it('emits the patched value of each control after all have their values', () => {
    // `confirm` stands before `password` on purpose. If each control emitted as soon as it was
    // patched, the listener would see 'a' next to a password that is still empty.
    const form = new QorFormGroup({ confirm: control(''), password: control('') });
    const heard: unknown[] = [];
    form.controls.confirm.valueChanges.subscribe((value) => heard.push([value, form.getRawValue().password]));
    form.patchValue({ confirm: 'a', password: 'a' });
    expect(heard).toEqual([['a', 'a']]);
  });

  it('waits for one answer, and only while it is drawn', () => {
    const form = new QorFormGroup({});
    const answer = new Subject<number>();
    const heard: number[] = [];
    // Other tests ask without calling `open` and get their answers, so it is `close` that cancels
    // a waiting call. `open` then subscribes again, and the first answer ends the subscription, so
    // the 2 is not heard.
    form.ask(answer).subscribe((value) => heard.push(value));
    form.open();
    form.close();
    expect(answer.observed).toBe(false);
    form.open();
    answer.next(1);
    answer.next(2);
    expect([heard, answer.observed]).toEqual([[1], false]);
  });

  it('is sent once the calls of its rules are answered, and is invalid if one has failed', async () => {
    const answers = new Subject<string | undefined>();
    const inner = new QorFormGroup({ holder: control('Maria') });
    const form = new QorFormGroup({ inner });
    const sent: unknown[] = [];
    // Records false, or the holder as it is when `check` answers. This also proves that the answer
    // has been patched into the form before the form counts as ready to send.
    const send = () => form.check().subscribe((isValid) => sent.push(isValid && inner.value.holder));
    inner.ask(answers).subscribe((holder) => inner.patchValue({ holder }));
    send();
    // `undefined` is how a call reports that it failed. The form becomes invalid instead of
    // waiting on.
    answers.next(undefined);
    await Promise.resolve();
    expect([sent, form.status, inner.lacksAnswer()]).toEqual([[false], 'INVALID', true]);
    // Sending again repeats the failed call: the form is pending, the inner group no longer lacks
    // an answer, and nothing is added to `sent` until the answer comes.
    send();
    expect([sent, form.status, inner.lacksAnswer()]).toEqual([[false], 'PENDING', false]);
    answers.next('Luca');
    await Promise.resolve();
    expect([sent, form.status]).toEqual([[false, 'Luca'], 'VALID']);
  });

  it('waits for calls that began while a field was invalid', () => {
    const readonly = new BehaviorSubject(false);
    const form = new QorFormGroup({ iban: control('', { required: true, readonly }) });
    // `NEVER` leaves this call open for good. While `iban` is invalid the status does not show it.
    // Once read-only lifts that error, the status has to become PENDING, since VALID would let the
    // form be sent too early.
    form.ask(NEVER).subscribe();
    expect(form.status).toBe('INVALID');
    readonly.next(true);
    expect(form.status).toBe('PENDING');
  });

  it('can be sent after a call of its rules has ended without data', () => {
    const form = new QorFormGroup({});
    // A `null` followed by completion counts as an answer without data. It must neither keep the
    // form pending nor make it invalid as `undefined` does.
    form.ask(of(null)).subscribe();
    expect(form.status).toBe('VALID');
  });

  it('repeats a failed call when it is sent, also if another one was answered since', () => {
    const form = new QorFormGroup({});
    // This call fails at once through the `undefined` of `startWith`, and answers 1 when
    // `repeatedCalls` emits. `check` has to cause that repetition, even though the next call
    // succeeds in the meantime.
    form
      .ask(
        repeatedCalls.pipe(
          map(() => 1),
          startWith(undefined),
        ),
      )
      .subscribe();
    form.ask(of(2)).subscribe();
    const sent: boolean[] = [];
    form.check().subscribe((isValid) => sent.push(isValid));
    expect(sent).toEqual([true]);
  });

  it('is locked until all actions have ended', () => {
    const form = new QorFormGroup({});
    const context = new QorFormContext();
    const [saving, asking] = [new Subject(), new Subject()];
    context.attach(form, { save: () => saving });
    context.run('save');
    // Two actions overlap from here on. The end of `saving` and the second `run` change nothing
    // while `asking` is open: the form stays locked and the name stays 'save'. An error ends an
    // action just as completion does.
    context.lockUntil(asking);
    saving.complete();
    context.run('save');
    expect([form.locked(), context.running()]).toEqual([true, 'save']);
    asking.error('refused');
    expect([form.locked(), context.running()]).toEqual([false, null]);
  });

  describe('is settled', () => {
    // Makes one field per argument, named '0', '1' and so on, so the order of the arguments is the
    // order in which errors are looked for. The returned array is live and also shows verdicts
    // that come later.
    const verdict = (...answers: Parameters<typeof check>[]) => {
      const form = new QorFormGroup(Object.fromEntries(answers.map((answer, i) => [i, check(...answer)])));
      const seen: boolean[] = [];
      validityAfterChecks(form).subscribe((valid) => seen.push(valid));
      return seen;
    };
    // An empty `value` fails `required` at once, and Angular does not ask the async validator when
    // a synchronous one has failed.
    const check = (answer: AsyncValidatorFn, value = 'x') =>
      control(value, { required: true, asyncValidators: answer });

    it('once its first error is known', async () => {
      const answer = new Subject<null | { taken: true }>();
      // The second field is known to be wrong, but the first is still being checked, so there is
      // no verdict yet. In the reverse order below the error comes first, and the endless check
      // behind it is not waited for.
      const seen = verdict([() => answer], [() => of(null), '']);
      expect(seen).toEqual([]);
      answer.next({ taken: true });
      await Promise.resolve();
      expect(seen).toEqual([false]);
      expect(verdict([() => of(null), ''], [() => new Subject()])).toEqual([false]);
    });

    it('once the fields that depend on a list have followed it', async () => {
      const items = new BehaviorSubject<{ value: number; label: string }[] | null>(null);
      const form = new QorFormGroup({
        mode: control(1, {}, { items }),
        email: control('', { required: true, hidden: items.pipe(map((modes) => !modes)) }),
      });
      // While the list is null, `mode` is pending and `email` is hidden. When the list arrives,
      // `mode` may turn valid before `email` has appeared. A verdict at that instant would be
      // true, but after the delay the empty `email` counts and it is false.
      const valid = firstValueFrom(validityAfterChecks(form));
      items.next([item(1)]);
      expect(await valid).toBe(false);
    });

    it('after a check of the whole form that a rule has started again', async () => {
      const readonly = new BehaviorSubject(false);
      const answer = new Subject<null>();
      const form = new QorFormGroup({ iban: control('x', { readonly }) });
      // Here the form itself is pending and no field is, so the verdict depends on the form's own
      // `pending`. The rule makes the form start its check anew, and that interruption must not
      // pass for a result.
      form.setAsyncValidators(() => answer);
      form.updateValueAndValidity();
      const seen: boolean[] = [];
      validityAfterChecks(form).subscribe((valid) => seen.push(valid));
      readonly.next(true);
      await Promise.resolve();
      answer.next(null);
      answer.complete();
      await Promise.resolve();
      expect(seen).toEqual([true]);
    });

    it('also when a check fails or ends without an answer', () => {
      // Such a check has to count as passed. If the field stayed pending, `validityAfterChecks`
      // would filter out that state and the form could not be sent.
      expect(verdict([() => throwError(() => new Error())])).toEqual([true]);
      expect(verdict([() => EMPTY])).toEqual([true]);
    });
  });

  it('shows errors of the server in visible fields until it is sent again', () => {
    const form = new QorFormGroup({
      meter: control('12'),
      day: control('1'),
      corrector: control('', { hidden: true }),
    });
    // The result tells whether an error could be shown. A hidden field and an unknown name show
    // none, so the result is false and no failed check is counted.
    expect(form.refuse({ corrector: { wrong: true }, unknown: { wrong: true } })).toBe(false);
    expect(form.failedChecks()).toBe(0);
    expect(form.refuse({ meter: { wrong: true }, corrector: { wrong: true } })).toBe(true);
    expect([form.controls.meter.errors, form.failedChecks()]).toEqual([{ wrong: true }, 1]);
    // A change in another field leaves the refusal in place. `check` then drops it, so the
    // unchanged `meter` can be sent once more.
    form.controls.day.setValue('2');
    expect(form.valid).toBe(false);
    const seen: boolean[] = [];
    form.check().subscribe((valid) => seen.push(valid));
    expect(seen).toEqual([true]);
  });
});

describe('a control with a list', () => {
  // `null` stands for a list that is still loading and `undefined` for one that has failed.
  type Items = { value: unknown; label: string }[] | null | undefined;
  const offer = (...values: unknown[]) => values.map(item);
  // The first function looks up held values and gives the same items whatever it is asked for. The
  // second serves searches and finds nothing.
  const searched = (...values: unknown[]) =>
    new PartialListItemProvider(
      () => of(offer(...values)),
      () => of([]),
    );
  // `ONE` is the notice when no choice is left, also after the last of several is dropped. `SOME`
  // is for a field that keeps part of its choices.
  const ONE = expect.stringContaining('Il valore di prima');
  const SOME = expect.stringContaining('Alcune scelte');

  // The columns are the name, the held value, the list, the value afterwards, the notice and the
  // options. Values match by their text and take the type of the list, so '3' becomes 3. In the
  // last row `disabled: false` keeps the field enabled, so that hiding alone has to protect the
  // value.
  it.each<[string, unknown, OptionSource, unknown, unknown, ControlOptions?]>([
    ['keeps a value that the list has', 5, offer(1, 5), 5, null],
    ['drops a value that the list lacks', 5, offer(1), null, ONE],
    ['drops it also if the field is required', 5, offer(), null, ONE, { required: true }],
    ['drops a value that the server does not find', 5, searched(), null, ONE],
    ['keeps the other choices of several', [3, 9], offer(1, 3), [3], SOME],
    ['drops the last one of several', [9], offer(1, 3), [], ONE],
    ['turns a number into the text of the list', 5, offer('5'), '5', null],
    ['turns texts into the numbers of the list', ['3', '1'], offer(1, 3), [3, 1], null],
    ['turns a text into the number that the server finds', '5', searched(5), 5, null],
    ['keeps all while it is disabled', 5, offer(1), 5, null, { disabled: true }],
    ['keeps all while it is read-only', [3, 9], offer(1, 3), [3, 9], null, { readonly: true }],
    ['keeps all while it is hidden', 5, offer(1), 5, null, { hidden: true, disabled: false }],
  ])('%s', (_what, held, items, value, notice, options) => {
    const choice = control(held, options, { items });
    new QorFormGroup({ choice });
    expect([choice.value, choice.notice()]).toEqual([value, notice]);
  });

  it('drops a value that is set after the list came, and says so until it gets another one', () => {
    const form = new QorFormGroup({ town: control(null, {}, { items: offer('Carpi') }) });
    const { town } = form.controls;
    // The list is already there, so the unknown town is replaced by null within the patch. The
    // form stays valid, because the field is not required.
    form.patchValue({ town: 'Modena' });
    expect([town.value, town.notice(), form.valid]).toEqual([null, ONE, true]);
    form.patchValue({ town: 'Carpi' });
    expect([town.value, town.notice()]).toEqual(['Carpi', null]);
  });

  it('waits for the list that follows from another field, and marks a dropped value as no choice', () => {
    const lists: Record<string, Subject<Items>> = { MO: new Subject(), RE: new Subject() };
    // `switchMap` leaves the list of the former province, and `startWith(null)` reports loading
    // until the new one comes. Without that null, the new town would be judged by the old list.
    const towns = (town: QorFormControl) =>
      followSiblings(town, ({ province }) => province as string).pipe(
        switchMap((province) => lists[province].pipe(startWith(null))),
      );
    const form = new QorFormGroup({ province: control('MO'), town: control('Carpi', {}, { items: towns }) });
    const answered: unknown[] = [];
    // A follower gets the null of a dropped value too, and `dropped()` lets it tell that null from
    // a choice of the customer. That is why `answered` ends with 'Scandiano'.
    followSiblings(form.controls.town, ({ town }) => town).subscribe(
      (town) => form.controls.town.dropped() || answered.push(town),
    );
    expect(form.status).toBe('PENDING');
    lists['MO'].next(offer('Carpi'));
    expect(form.status).toBe('VALID');
    form.patchValue({ province: 'RE', town: 'Scandiano' });
    expect([form.status, form.getRawValue().town]).toEqual(['PENDING', 'Scandiano']);
    lists['RE'].next(offer('Correggio'));
    expect([form.status, form.value.town, answered]).toEqual(['VALID', null, ['Carpi', 'Scandiano']]);
  });

  it('is not sent before the customer has seen that a choice was dropped', async () => {
    const items = new BehaviorSubject<Items>(null);
    const form = new QorFormGroup({ hamlet: control('Gavassa', {}, { items }) });
    const sent: boolean[] = [];
    const send = () => form.check().subscribe((valid) => sent.push(valid));
    send();
    expect(sent).toEqual([]);
    // The value is dropped and the optional field is valid without it, yet this attempt has to
    // fail so that the notice can be read. The next attempt succeeds and clears the notice.
    items.next(offer('Massenzatico'));
    await Promise.resolve();
    expect([sent, form.failedChecks()]).toEqual([[false], 1]);
    send();
    expect([sent, form.controls.hamlet.notice()]).toEqual([[false, true], null]);
  });

  it('says that its list has failed, and loads it again when the form is sent', async () => {
    const items = new BehaviorSubject<Items>(undefined);
    const form = new QorFormGroup({
      code: control('42121', { required: true }, { items }),
      sites: control([81], { validators: () => null }, { items }),
      hamlet: control('Gavassa', {}, { items }),
      empty: control(null, {}, { items }),
    });
    const { code, sites, hamlet, empty } = form.controls;
    const RETRY = expect.stringContaining('riprova');
    // A failed list invalidates `code` and `sites`, which have validators, even though the one of
    // `sites` accepts everything. The fields without validators only show the notice.
    expect([code, sites, hamlet, empty].map((field) => [field.notice(), field.valid])).toEqual([
      [RETRY, false],
      [RETRY, false],
      [RETRY, true],
      [RETRY, true],
    ]);
    const sent: boolean[] = [];
    form.check().subscribe((valid) => sent.push(valid));
    // Sending puts the lists back to loading, so the notice goes and the form waits. The values
    // were kept during the failure and can now be found in the new list.
    expect([form.status, code.notice(), sent]).toEqual(['PENDING', null, []]);
    items.next(offer('42121', 81, 'Gavassa'));
    await Promise.resolve();
    expect(sent).toEqual([true]);
  });

  it('gets the texts of its values from the server when the server searches the choices', () => {
    const byValues = vi.fn((values: readonly unknown[]) =>
      of(values.map((value) => ({ value, label: `Comune ${value}` }))),
    );
    const items = new PartialListItemProvider(byValues, () => of([{ value: 9, label: 'Carpi' }]));
    const town = control(7, {}, { items });
    const form = new QorFormGroup({ town });
    const labels = () => town.items().map(({ label }) => label);
    expect(labels()).toEqual(['Comune 7']);
    // `emitEvent: false` keeps `valueChanges` silent, so the lookup of the new text must not
    // depend on that event.
    form.patchValue({ town: 8 }, { emitEvent: false });
    expect(labels()).toEqual(['Comune 8']);
    items.findBySearch('carpi').subscribe();
    town.setValue(9);
    // There were two lookups, for [7] and for [8]. The text of 9 is known from the search before
    // it, so choosing it makes no third call.
    expect([labels(), byValues.mock.calls]).toEqual([['Carpi'], [[[7]], [[8]]]]);
  });
});
