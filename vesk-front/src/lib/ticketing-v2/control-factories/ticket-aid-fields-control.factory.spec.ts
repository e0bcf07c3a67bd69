/*
 * Checks the extra fields of a request type from definition to control: how stored texts become
 * values, which defaults count, which errors appear and how computed fields follow the others.
 * Each test builds a real group through fieldsOf, which fills it with the stored values as for an
 * existing draft. The definitions use texts for defaults, choice keys and rules, while the
 * expected values are typed.
 */
import { TestBed } from '@angular/core/testing';
import { QorFormControl } from '@qor/forms/form-control';
import { AidFieldDefinition } from '@vesk-common/ticketing/models/motivi-reclamo';
import { TicketFormConditions } from '../models/ticket-form-conditions';
import { TicketAidFieldsControlFactory } from './ticket-aid-fields-control.factory';

const TYPE = { idMotivoReclamo: 1, useFieldDefinition: true };

/**
 * Makes the group for the given definitions and patches it with the stored values, keyed by field
 * name. Fields without a stored value keep their starting value.
 */
function fieldsOf(aidFieldsDefinition: AidFieldDefinition[], aidFields: object = {}) {
  const factory = TestBed.inject(TicketAidFieldsControlFactory);
  const config = { motiviReclamoConfig: {}, aidFieldsDefinition };
  const ticketInformations = {
    reclamo: { idstatoReclamo: 10 } as never,
    aidFields: { ...aidFields },
    isUpdatable: false,
    isDraft: true,
  };
  const data = {
    isCreation: false,
    ticketInformations,
    ticketSystemConfiguration: config,
    motivoReclamo: TYPE,
  };
  const group = factory.getControl(config, ticketInformations, TYPE, false);
  // Patched after the group is made, so that stored values replace the starting ones.
  group.patchValue(factory.getControlValue(ticketInformations, new TicketFormConditions(data), config));
  return group;
}

it('a numeric field with choices holds numbers, also for stored texts', () => {
  const field = {
    name: 'Fasce',
    caption: 'Fasce',
    dataType: 'int',
    hasChoice: true,
    evaluatedChoice: {},
    evaluatedChoiceVerbose: { '2': ['SI', 'Di notte costa meno'], '10': ['NO'], '': [''] },
    choiceEnumeration: '10=NO;2=SI',
    defaultValue: '2',
  };
  // The value is stored under FASCE and the control is called Fasce, which also covers the
  // matching without regard to letter case.
  const Fasce = fieldsOf([field], { FASCE: '10' }).get('Fasce') as QorFormControl;
  // JavaScript lists integer-like keys in ascending order, 2 before 10. The expected order, 10
  // before 2, therefore has to come from choiceEnumeration.
  expect(Fasce.items()).toEqual([
    { value: null, label: '-' },
    { value: 10, label: 'NO' },
    { value: 2, label: 'SI', description: 'Di notte costa meno' },
  ]);
  expect([Fasce.value, Fasce.valid]).toEqual([10, true]);
  // Nothing is stored here, and the control is null although the definition has the default "2".
  expect(fieldsOf([field]).controls['Fasce'].value, 'the default of a choice is not taken').toBeNull();
});

// Each row gives the definition, the stored value and the value the control should hold without
// errors. "0.50" has to match the choice key "0.5", which works only if both are compared as
// numbers.
it.each<[string, Partial<AidFieldDefinition>, unknown, unknown]>([
  [
    'a choice of long numbers',
    {
      dataType: 'long',
      hasChoice: true,
      evaluatedChoice: {},
      evaluatedChoiceVerbose: { '10': ['Dieci'] },
    },
    '10',
    10,
  ],
  [
    'a choice of decimals',
    {
      dataType: 'decimal',
      hasChoice: true,
      evaluatedChoice: {},
      evaluatedChoiceVerbose: { '0.5': ['Metà'] },
    },
    '0.50',
    0.5,
  ],
  ['an empty choice of numbers', { dataType: 'int', hasChoice: true, evaluatedChoice: {} }, '', null],
  ['a box that must have an answer', { dataType: 'bit', required: true }, null, false],
])('%s that is stored can be sent', (_, field, held, value) => {
  const { a } = fieldsOf([{ name: 'a', caption: 'A', ...field }], { a: held }).controls;
  // The errors are compared as well, because a stored value that fails validation would keep the
  // customer from sending the request again.
  expect([a.value, a.errors]).toEqual([value, null]);
});

it.each([
  ['1', true],
  ['true', false],
  [null, false],
])('a box whose default is %s starts as %s', (defaultValue, value) => {
  // The box is required, yet valid when it starts as false: an unticked box counts as an answer.
  const field = { name: 'a', caption: 'A', dataType: 'bit', required: true, defaultValue };
  const { a } = fieldsOf([field]).controls;
  expect([a.value, a.valid]).toEqual([value, true]);
});

// The number 2 ** 31 is 2147483648, one more than a 32-bit integer can hold, so int refuses it and
// long takes it. The last row has a rule that is always false and still expects no error, as null
// skips the limits and the custom rule.
it.each<[string, Partial<AidFieldDefinition>, unknown, object | null]>([
  ['a whole number', { dataType: 'int', defaultValue: '5' }, 5, null],
  ['too large a number', { dataType: 'int' }, 2 ** 31, { notInt: true }],
  ['a long one', { dataType: 'long' }, 2 ** 31, null],
  [
    'a number below its least',
    { customLayout: '{"minFn":"3"}', dataType: 'decimal' },
    2,
    { lessThanMin: { min: 3 } },
  ],
  [
    'what the server refuses',
    { customLayout: '{"validatorFn":"value != 1"}', dataType: 'int' },
    1,
    { customLayoutEvaluator: true },
  ],
  ['nothing where something is wanted', { customLayout: '{"requiredFn":"true"}' }, null, { required: true }],
  ['a text that was taken back', { customLayout: '{"validatorFn":"value.length == 3"}' }, '', null],
  ['nothing where nothing is wanted', { customLayout: '{"minFn":"3","validatorFn":"false"}' }, null, null],
])('a field with %s', (_, field, value, errors) => {
  const { a } = fieldsOf([{ name: 'a', caption: 'A', ...field }]).controls;
  a.setValue(value);
  expect(a.errors).toEqual(errors);
});

it('computed fields follow every change of the others, also of computed ones below them', () => {
  const field = (name: string, customLayout?: string) => ({
    name,
    caption: name,
    dataType: 'int',
    customLayout,
  });
  // Field a needs b and b needs c, but a is declared first. In a single round, a would be computed
  // from the old b.
  const group = fieldsOf([
    field('a', '{"valueFn":"formValue.b * 2"}'),
    field('b', '{"valueFn":"formValue.c * 12"}'),
    field('c'),
  ]);
  // With c = 2, b is 24 and a is 48; with c = 4, they are 48 and 96. The second pass shows that no
  // value from the first one is left over.
  for (const c of [2, 4]) {
    group.controls['c'].setValue(c);
    expect(group.getRawValue()).toEqual({ a: c * 24, b: c * 12, c });
  }
});
