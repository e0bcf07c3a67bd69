/*
 * Checks how a field description from the server becomes a form control: first the choice of its
 * kind and the order of its choices, then its behaviour inside a group. The group tests build two
 * fields, `field` with the layout under test and `kind` with the value 'a', and change `kind` to
 * drive the rules of `field`.
 */
import { TestBed } from '@angular/core/testing';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { DynamicField, dynamicFormFields, kindOf } from './dynamic-form-field';
import { fieldChoices } from './field-choices';

// The first matching rule wins, so a choice beats its data type, and a 'Decimal' named 'mail' is a
// number. Data types and names match in any case.
it.each<[Partial<DynamicField>, string]>([
  [{ hasChoice: true, evaluatedChoice: {}, dataType: 'int' }, 'choice'],
  [{ dataType: 'smallint' }, 'number'],
  [{ dataType: 'long' }, 'number'],
  [{ dataType: 'Decimal', name: 'mail' }, 'number'],
  [{ dataType: 'smalldatetime' }, 'date'],
  [{ dataType: 'bit' }, 'checkbox'],
  [{ name: 'EMailPEC' }, 'email'],
  [{ name: 'NumeroTelefono', dataType: 'varchar' }, 'phone'],
  [{}, 'text'],
])('%o is a field of the kind %s', (field, kind) => {
  expect(kindOf({ caption: '', ...field })).toBe(kind);
});

it('lists the choices as the server orders their descriptions, unknown ones first', () => {
  const choices = { 1: 'Sì', 0: 'No', '': '' };
  const labels = (order?: string) => fieldChoices(choices, order).map(({ label }) => label);
  // JavaScript lists integer keys in ascending order before other keys, so 0 precedes 1 however
  // the object is written.
  expect(labels()).toEqual(['No', 'Sì', '-']);
  // The order is read as 'Sì', 'No'. '-' is not in it and gets the index -1, which sorts first.
  expect(labels('1=Sì;No')).toEqual(['-', 'Sì', 'No']);
  expect(fieldChoices(choices, null).at(-1)?.value).toBeNull();
});

describe('a field that the server describes', () => {
  const form = (layout: object, dataType = 'int', idstatoReclamo = 0) =>
    dynamicFormFields(
      TestBed.inject(QorFormBuilder),
      [
        { name: 'field', caption: 'Potenza', dataType, customLayout: JSON.stringify(layout) },
        { name: 'kind', caption: 'Tipo', defaultValue: 'a' },
      ],
      { idstatoReclamo },
    );

  it('follows the rules that look at the other fields', () => {
    const group = form({
      hint: 'In kW',
      hiddenFn: "formValue.kind == 'b'",
      requiredFn: 'idStatoReclamo == 0',
      minFn: "formValue.kind == 'c' ? 10 : null",
    });
    const { field, kind } = group.controls;
    expect([field.hint(), field.hidden(), field.errors]).toEqual(['In kW', false, { required: true }]);
    field.setValue(2.5);
    expect(field.errors).toEqual({ notInteger: true });
    field.setValue(5);
    expect(group.valid).toBe(true);
    kind.setValue('c');
    // 5 was valid until `kind` changed, so this needs the field to be validated again when a
    // sibling changes.
    expect(field.errors).toEqual({ lessThanMin: { min: 10 } });
    kind.setValue('b');
    // For 'b', `minFn` gives null again and 5 passes. Hiding does not remove the value from the
    // group.
    expect([field.hidden(), group.valid, group.value]).toEqual([true, true, { field: 5, kind: 'b' }]);
  });

  it('takes its computed value when it is hidden from the start', () => {
    const layout = { hiddenFn: 'true', valueFn: 'formValue.kind' };
    expect(form(layout, 'varchar').value).toEqual({ field: 'a', kind: 'a' });
  });

  // The value rule is applied once, when the group is created. `kind` is 'a' then, so the field is
  // visible and the rule is skipped.
  it('keeps its value when it is hidden later', () => {
    const { field, kind } = form(
      { hiddenFn: "formValue.kind == 'b'", valueFn: 'formValue.kind' },
      'varchar',
    ).controls;
    field.setValue('c');
    kind.setValue('b');
    expect([field.hidden(), field.value]).toEqual([true, 'c']);
  });

  it('gets null when the customer empties it', () => {
    const { field } = form({ validatorFn: 'value == null || value.length == 3' }, 'varchar').controls;
    field.setValue('ab');
    expect(field.valid).toBe(false);
    field.setValue('');
    // The emptied text must become null for `value == null` to hold. An empty string would fail
    // both halves of the rule.
    expect([field.value, field.valid]).toEqual([null, true]);
  });

  it('is invalid while its validator expression fails, also when it is empty', () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const { field } = form({ validatorFn: 'value.length === 3' }, 'varchar').controls;
    // The initial null has no `length`, so the expression throws, and a failed validator counts as
    // a refusal.
    expect(field.errors).toEqual({ customLayoutEvaluator: true });
    field.setValue('abc');
    expect(field.errors).toBeNull();
    vi.restoreAllMocks();
  });
});
