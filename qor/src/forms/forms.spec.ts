import { Type } from '@angular/core';
import { AsyncValidatorFn, FormControl, Validators } from '@angular/forms';
import { BehaviorSubject, EMPTY, NEVER, Subject, map, of, startWith, switchMap, throwError } from 'rxjs';
import { PartialListItemProvider } from '../select/partial-list-item-provider';
import { QorFormContext } from './form-context';
import { ControlOptions, ControlRenderConfig, QorFormControl } from './form-control';
import { QorFormGroup } from './form-group';
import { settled } from './form-state';
import { followSiblings, observeFormValue } from './follow-siblings';

const drawn = { configuration: null, controlComponent: Type, controlReadonlyComponent: Type };
const control = (value: unknown, options?: ControlOptions, renderer: Partial<ControlRenderConfig> = {}) =>
  new QorFormControl(value, '', { ...drawn, ...renderer }, options);
const item = <T>(value: T) => ({ value, label: '' });
const isNot = (name: string, value: unknown) => observeFormValue(name, (held) => held !== value);

describe('a form', () => {
  it('shows, asks and sends only what its rules leave open', () => {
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
    form.patchValue({ bank: 'old' });
    expect([form.valid, form.getRawValue().holder]).toEqual([true, '']);
  });

  it('complains of no field that nobody has been in since it appeared', () => {
    const kind = control('other');
    const name = control('', { required: true, resetOnHide: true, hidden: isNot('kind', 'other') });
    const form = new QorFormGroup({ kind, name });
    const reappear = (meanwhile = () => {}) => {
      kind.setValue('own');
      meanwhile();
      kind.setValue('other');
      return [name.value, name.invalid, name.touched, name.dirty];
    };
    name.setValue('Anna');
    name.markAsDirty();
    name.markAsTouched();
    expect(reappear()).toEqual([null, true, false, false]);
    expect(reappear(() => form.markAllAsTouched())).toEqual([null, true, false, false]);
  });

  it('tells of a patch once, when every control has its value', () => {
    const inner = new QorFormGroup({ town: control('Roma') });
    const form = new QorFormGroup({ province: control('RM'), inner });
    const seen: unknown[] = [];
    followSiblings(form.controls.province, (all) => JSON.stringify(all)).subscribe((all) => seen.push(all));
    inner.valueChanges.subscribe(() => seen.push(form.getRawValue().province));
    form.patchValue({ province: 'RE', inner: { town: 'Reggio' } });
    expect(seen).toEqual([
      '{"province":"RM","inner":{"town":"Roma"}}',
      'RE',
      '{"province":"RE","inner":{"town":"Reggio"}}',
    ]);
    expect(form.pristine).toBe(true);
  });

  it('tells of several fields together, each time that one of them changes', () => {
    const form = new QorFormGroup({ province: control('RE'), town: control('Carpi'), street: control('') });
    const seen: unknown[] = [];
    followSiblings(form.controls.street, ({ province, town }) => [province, town]).subscribe((place) =>
      seen.push(place),
    );
    form.patchValue({ street: 'Via Roma' });
    form.patchValue({ province: 'MO', town: 'Modena' });
    expect(seen).toEqual([
      ['RE', 'Carpi'],
      ['MO', 'Modena'],
    ]);
  });

  it('holds values in its own way, and takes and gives them as they are stored', () => {
    const conversion = {
      fromStored: (text: unknown) => String(text).split(','),
      toStored: (list: unknown) => String(list),
    };
    const site = new QorFormGroup({ days: control([]) }, undefined, undefined, { days: conversion });
    const form = new QorFormGroup({ site });
    form.patchValue({ site: { days: '1,2' } });
    form.patchValue({ site: undefined });
    expect([form.value, form.getRawValue()]).toEqual([
      { site: { days: ['1', '2'] } },
      { site: { days: '1,2' } },
    ]);
  });

  it('checks nothing that is read-only, but what stays open in it', () => {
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

  it('begins the rules of a control anew in another group, and ends them when it is left', () => {
    const moved = control('', { hidden: isNot('kind', 'b') });
    new QorFormGroup({ moved, kind: control('a') });
    const form = new QorFormGroup({ moved, kind: control('b') });
    expect(moved.hidden()).toBe(false);
    form.stop();
    form.patchValue({ kind: 'c' });
    expect(moved.hidden()).toBe(false);
    form.start();
    expect(moved.hidden()).toBe(true);
  });

  it('takes and drops a validator that changes, never one of its own', () => {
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

  it('checks again when what a check reads has changed, without telling of a value', () => {
    const limit = new BehaviorSubject(1);
    const form = new QorFormGroup({
      sites: control([1, 2], {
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

  it('drops what the customer chose for another list', () => {
    const towns = (town: QorFormControl) =>
      followSiblings(town, ({ province }) => province).pipe(
        map((province) => (province === 'RE' ? [item('Carpi'), item('Scandiano')] : [item('Carpi')])),
      );
    const form = new QorFormGroup({ province: control('MO'), town: control('', {}, { items: towns }) });
    // As a stored request has it, whatever the list says.
    form.patchValue({ town: 'Scandiano' });
    expect(form.value.town).toBe('Scandiano');
    form.controls.province.setValue('RE');
    form.controls.province.markAsDirty();
    form.controls.province.setValue('MO');
    expect(form.value.town).toBeNull();
  });

  it('lets whoever follows one control hear of a patch, once all have their values', () => {
    const form = new QorFormGroup({ confirm: control(''), password: control('') });
    const heard: unknown[] = [];
    form.controls.confirm.valueChanges.subscribe((value) => heard.push([value, form.getRawValue().password]));
    form.patchValue({ confirm: 'a', password: 'a' });
    expect(heard).toEqual([['a', 'a']]);
  });

  it('drops what new choices lack only where that is asked for', () => {
    const items = new Subject<{ value: unknown; label: string }[]>();
    const form = new QorFormGroup({
      kept: control(5, {}, { items }),
      one: control(5, {}, { items, dropMissing: true }),
      several: control([3, 9], {}, { items, dropMissing: true }),
    });
    items.next([item('5'), item(3)]);
    expect(form.value).toEqual({ kept: 5, one: null, several: [3] });
  });

  it('keeps several choices, and says so where one of them is gone', () => {
    const lines = control([3, 9], {}, { items: new BehaviorSubject([item(3)]) });
    new QorFormGroup({ lines });
    expect([lines.value, lines.errors?.['custom'].text]).toEqual([
      [3, 9],
      'Alcune scelte di prima non sono più disponibili: controlla l’elenco',
    ]);
    lines.keepOffered();
    expect([lines.value, lines.valid]).toEqual([[3], true]);
  });

  it('refuses a choice that nobody can see, as long as it can be made again', () => {
    const items = new Subject<{ value: string; label: string }[] | null>();
    const form = new QorFormGroup({ code: control('42100', {}, { items }) });
    const seen = () => [form.valid, form.getRawValue().code];
    expect(seen()).toEqual([true, '42100']);
    items.next([item('42121')]);
    expect(seen()).toEqual([false, '42100']);
    form.setReadonly(true);
    expect(seen()).toEqual([true, '42100']);
    form.setReadonly(false);
    items.next(null);
    expect([form.status, form.getRawValue().code], 'nobody knows').toEqual(['PENDING', '42100']);
    items.next([item('42121')]);
    form.controls.code.setValue('42121');
    expect(seen()).toEqual([true, '42121']);
    form.patchValue({ code: '42100' });
    expect(seen(), 'after the list').toEqual([false, '42100']);
  });

  it('refuses at once what it has no list for, and asks for that when it is to be sent', () => {
    const list = new BehaviorSubject<{ value: string; label: string }[] | null | undefined>(undefined);
    const slow = control(null, {}, { items: new BehaviorSubject(null) });
    const form = new QorFormGroup({ code: control('42121', {}, { items: list }), slow });
    expect([form.controls.code.errors, slow.lacksItems()]).toMatchObject([{ unchecked: true }, false]);
    const sent: boolean[] = [];
    form.check().subscribe((valid) => sent.push(valid));
    expect([form.status, sent], 'the list is asked for again').toEqual(['PENDING', []]);
    list.next([item('42121')]);
    expect(sent).toEqual([true]);
  });

  it('refuses what the server has no text for', () => {
    const provider = new PartialListItemProvider(
      (values) => of(values.filter((value) => value === 7).map((value) => item(value))),
      () => of([]),
    );
    const form = new QorFormGroup({ town: control(8, {}, { items: provider }) });
    expect(form.valid).toBe(false);
    form.patchValue({ town: 7 });
    expect(form.valid).toBe(true);

    const unanswered = new PartialListItemProvider(
      () => of(undefined),
      () => of([]),
    );
    const birthplace = control(7, {}, { items: unanswered });
    new QorFormGroup({ birthplace });
    expect(birthplace.errors).toMatchObject({ unchecked: true });
  });

  it('drops nothing while it waits for the next list', () => {
    const items = new BehaviorSubject<{ value: number; label: string }[] | null>([]);
    const form = new QorFormGroup({ town: control(null, {}, { items, dropMissing: true }) });
    items.next(null);
    form.patchValue({ town: 5 });
    form.setReadonly(false);
    expect(form.value.town).toBe(5);
    items.next([]);
    expect(form.value.town).toBeNull();
  });

  it('refuses what the customer chose for another list, until the new one is there', () => {
    const lists: Record<string, Subject<{ value: string; label: string }[]>> = {
      MO: new Subject(),
      RE: new Subject(),
    };
    const towns = (town: QorFormControl) =>
      followSiblings(town, ({ province }) => province as string).pipe(
        switchMap((province) => lists[province].pipe(startWith(null))),
      );
    const form = new QorFormGroup({ province: control('MO'), town: control(null, {}, { items: towns }) });
    const { province, town } = form.controls;
    form.patchValue({ town: 'Carpi' });
    expect(form.status, 'the first list').toBe('PENDING');

    province.markAsDirty();
    province.setValue('RE');
    expect([form.valid, town.value]).toEqual([false, 'Carpi']);
    // As the address of a site does.
    form.patchValue({ province: 'MO', town: 'Modena' });
    expect(form.status).toBe('PENDING');
    province.setValue('RE');
    lists['RE'].next([{ value: 'Scandiano', label: '' }]);
    expect([form.valid, town.value]).toEqual([true, null]);
  });

  it('asks for one answer, and only while it is open', () => {
    const form = new QorFormGroup({});
    const answer = new Subject<number>();
    const heard: number[] = [];
    form.ask(answer).subscribe((value) => heard.push(value));
    form.enter();
    form.leave();
    expect(answer.observed).toBe(false);
    form.enter();
    answer.next(1);
    answer.next(2);
    expect([heard, answer.observed]).toEqual([[1], false]);
  });

  it('is closed until all that goes on with it has ended', () => {
    const form = new QorFormGroup({});
    const context = new QorFormContext();
    const [saving, asking] = [new Subject(), new Subject()];
    context.attach(form, { save: () => saving });
    context.run('save');
    context.lockUntil(asking);
    saving.complete();
    context.run('save');
    expect([form.locked(), context.running()]).toEqual([true, 'save']);
    asking.error('refused');
    expect([form.locked(), context.running()]).toEqual([false, null]);
  });

  it('knows the texts of what it holds where the server searches its choices', () => {
    const byValues = vi.fn((values: readonly unknown[]) =>
      of(values.map((value) => ({ value, label: `Comune ${value}` }))),
    );
    const items = new PartialListItemProvider(byValues, () => of([{ value: 9, label: 'Carpi' }]));
    const town = control(7, {}, { items });
    const form = new QorFormGroup({ town });
    const labels = () => town.items().map(({ label }) => label);
    expect(labels()).toEqual(['Comune 7']);
    form.patchValue({ town: 8 }, { emitEvent: false });
    expect(labels()).toEqual(['Comune 8']);
    items.findBySearch('carpi').subscribe();
    town.setValue(9);
    expect([labels(), byValues.mock.calls]).toEqual([['Carpi'], [[[7]], [[8]]]]);
  });

  describe('is settled', () => {
    const verdict = (...answers: Parameters<typeof check>[]) => {
      const form = new QorFormGroup(Object.fromEntries(answers.map((answer, i) => [i, check(...answer)])));
      const seen: boolean[] = [];
      settled(form).subscribe((valid) => seen.push(valid));
      return seen;
    };
    const check = (answer: AsyncValidatorFn, value = 'x') =>
      control(value, { required: true, asyncValidators: answer });

    it('once the first thing that is wrong is known', () => {
      const answer = new Subject<null | { taken: true }>();
      const seen = verdict([() => answer], [() => of(null), '']);
      expect(seen).toEqual([]);
      answer.next({ taken: true });
      expect(seen).toEqual([false]);
      expect(verdict([() => of(null), ''], [() => new Subject()])).toEqual([false]);
    });

    it('also when a check fails or ends without a word', () => {
      expect(verdict([() => throwError(() => new Error())])).toEqual([true]);
      expect(verdict([() => EMPTY])).toEqual([true]);
    });
  });

  it('is not sent with a check that never ends, and is checked anew the next time', () => {
    vi.useFakeTimers();
    const answer = vi.fn<AsyncValidatorFn>(() => NEVER);
    const form = new QorFormGroup({ iban: new FormControl('IT60', { asyncValidators: answer }) });
    const seen: boolean[] = [];
    form.check().subscribe((valid) => seen.push(valid));
    vi.advanceTimersByTime(90_000);
    expect([seen, form.controls.iban.errors]).toEqual([[false], { unchecked: true }]);
    answer.mockReturnValue(of(null));
    form.check().subscribe((valid) => seen.push(valid));
    expect(seen).toEqual([false, true]);
    vi.useRealTimers();
  });

  it('shows what the server refuses until it is sent again, where the field can be seen', () => {
    const form = new QorFormGroup({
      meter: control('12'),
      day: control('1'),
      corrector: control('', { hidden: true }),
    });
    expect(form.refuse({ corrector: { wrong: true }, unknown: { wrong: true } })).toBe(false);
    expect(form.refusals()).toBe(0);
    expect(form.refuse({ meter: { wrong: true }, corrector: { wrong: true } })).toBe(true);
    expect([form.controls.meter.errors, form.refusals()]).toEqual([{ wrong: true }, 1]);
    form.controls.day.setValue('2');
    expect(form.valid).toBe(false);
    const seen: boolean[] = [];
    form.check().subscribe((valid) => seen.push(valid));
    expect(seen).toEqual([true]);
  });
});
