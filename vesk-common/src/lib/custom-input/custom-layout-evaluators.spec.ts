/*
 * Runs the same layouts through both evaluator generations and expects equal answers, then checks
 * where the two differ. A layout goes in as JSON text and is evaluated for `control`, while its
 * sibling `other` supplies `formValue.other`. The controls and the console spies are shared and
 * renewed before each test. Rules count only once a `FormGroup` holds the control, so the moment
 * at which a test creates the group matters.
 */
import { FormControl, FormGroup } from '@angular/forms';
import { CustomLayoutEvaluator } from './custom-layout-evaluator';
import { CustomLayoutEvaluatorV2 } from './custom-layout-evaluator-v2';
import { CustomLayout } from './field-rules';

const HARMLESS = { isHidden: false, isRequired: false, min: null, max: null, isValid: true };

describe('custom layout evaluators', () => {
  const error = vi.spyOn(console, 'error');
  const warn = vi.spyOn(console, 'warn');
  let control: FormControl<unknown>;
  let other: FormControl<unknown>;

  beforeEach(() => {
    // `mockReset` forgets the calls of the previous test, which the call counts below rely on.
    error.mockReset().mockImplementation(() => {});
    warn.mockReset().mockImplementation(() => {});
    control = new FormControl<unknown>(7);
    // The value of a group omits a disabled control, but `getRawValue()` includes it, so rules can
    // react to `other` only through the latter.
    other = new FormControl<unknown>({ value: null, disabled: true });
  });

  /** The answers of both generations for the control. */
  function answers(layout: CustomLayout, idstatoReclamo?: number): object[] {
    const text = JSON.stringify(layout);
    const { isHidden, isRequired, min, max, isValid } = new CustomLayoutEvaluator(text, control, {
      idstatoReclamo,
    });
    const second = new CustomLayoutEvaluatorV2(text, { idstatoReclamo });
    let hidden: boolean | undefined;
    // The stream emits during `subscribe`, so `hidden` is set before the result below is built.
    second.isHidden(control).subscribe((now) => (hidden = now));
    return [
      { isHidden, isRequired, min, max, isValid },
      {
        isHidden: hidden,
        isRequired: second.isRequired(control),
        min: second.min(control),
        max: second.max(control),
        isValid: second.isValid(control),
      },
    ];
  }

  it('read the group, disabled fields included, and the state of the request', () => {
    const layout = {
      hiddenFn: "formValue.other == 'A'",
      requiredFn: 'idStatoReclamo == 0',
      minFn: "formValue.other ? 5 : ''",
      maxFn: 'null',
      validatorFn: 'value > 6',
    };
    // Creating the group sets `parent` on both controls, so no variable is needed.
    new FormGroup({ control, other });
    const before = { ...HARMLESS, isRequired: true };
    expect(answers(layout, 0)).toEqual([before, before]);
    other.setValue('A');
    control.setValue(6);
    // Without a state, `undefined == 0` is false and the field is not required. `other` being 'A'
    // turns `minFn` from '' (no bound) into 5, and 6 > 6 is false.
    const after = { isHidden: true, isRequired: false, min: 5, max: null, isValid: false };
    expect(answers(layout)).toEqual([after, after]);
    expect(error).not.toHaveBeenCalled();
  });

  it.each([
    ['formValue.missing.length', false],
    ['value =', true],
  ])('ignore the broken expression "%s" except as a validator, which then gives %s', (text, isValid) => {
    const layout = { hiddenFn: text, requiredFn: text, minFn: text, maxFn: text, validatorFn: text };
    // Even `hiddenFn: 'true'` has no effect while the control has no parent.
    expect(answers({ ...layout, hiddenFn: 'true' }), 'without a group').toEqual([HARMLESS, HARMLESS]);
    new FormGroup({ control, other });
    // `formValue.missing.length` parses but throws, so the validator refuses. `value =` does not
    // parse, counts as missing, and accepts.
    const after = { ...HARMLESS, isValid };
    expect(answers(layout)).toEqual([after, after]);
  });

  it.each([
    ['formValue.missing.length', false],
    ['value =', true],
  ])('log the broken expression "%s" once, and only in a group', (text, isValid) => {
    const evaluator = new CustomLayoutEvaluator(JSON.stringify({ validatorFn: text }), control);
    // This is 1 for `value =`, which the constructor has logged while parsing, and 0 for the other
    // text, which fails only when evaluated.
    const logged = error.mock.calls.length;
    expect(evaluator.isValid).toBe(true);
    expect(error).toHaveBeenCalledTimes(logged);
    new FormGroup({ control, other });
    expect([evaluator.isValid, evaluator.isValid]).toEqual([isValid, isValid]);
    expect(error).toHaveBeenCalledTimes(1);
    expect(error.mock.calls[0]).toContain(text);
  });

  it.each([
    [null, ['customLayout is null or undefined']],
    ['{"hint":', ['error executing getCustomLayout', expect.any(SyntaxError)]],
    ['null', undefined],
    ['"hint"', undefined],
  ])('treat the layout %s as empty', (text, warning) => {
    new FormGroup({ control });
    const { hint, isHidden, useValue, useValidator } = new CustomLayoutEvaluator(text, control);
    expect({ hint, isHidden, useValue, useValidator }).toEqual({
      hint: null,
      isHidden: false,
      useValue: false,
      useValidator: false,
    });
    expect(warn).not.toHaveBeenCalled();
    expect(new CustomLayoutEvaluatorV2(text)).toMatchObject({ hint: null, useValue: false, useMin: false });
    // `null` and `"hint"` are valid JSON, and `Object()` turns them into objects without rules, so
    // they give no warning.
    expect(warn.mock.calls).toEqual(warning ? [warning] : []);
  });

  it.each([
    ['value * 2', 14],
    ['null', null],
    ['formValue.missing', 7],
    ['formValue.missing.length', 7],
    ['value / 0', 7],
  ])('first generation: a hidden field with the value rule "%s" gets %s', (valueFn, value) => {
    new FormGroup({ control });
    const evaluator = new CustomLayoutEvaluator(JSON.stringify({ hiddenFn: 'true', valueFn }), control);
    // Null is a value to write, but undefined, a thrown error and 7 / 0 = Infinity are not, so
    // `value` stays at the current 7. `useValue` stays true for a failing rule, because it checks
    // only that the rule is present and the field hidden.
    expect([evaluator.useValue, evaluator.value]).toEqual([true, value]);
  });

  describe('second generation', () => {
    // With an event, each write would make the group report a change and run the rule again.
    const write = (value: unknown) => control.setValue(value, { emitEvent: false });

    it('computes values before what depends on them', () => {
      new FormGroup({ control, other });
      const hidden: boolean[] = [];
      const evaluator = new CustomLayoutEvaluatorV2(
        '{"valueFn": "formValue.other * 2", "hiddenFn": "value > 9"}',
      );
      // Subscribed before `getValue`, so the right order cannot come from the order of
      // subscription.
      evaluator.isHidden(control).subscribe((isHidden) => hidden.push(isHidden));
      evaluator.getValue(control).subscribe(write);
      other.enable();
      other.setValue(5);
      expect(control.value).toBe(10);
      other.setValue(4);
      // The entries come from subscribing, from `enable()`, from 5 (10 > 9) and from 4 (8 > 9).
      expect(hidden).toEqual([false, false, true, false]);
    });

    it('empties a value of the rule when it breaks, but none that the customer typed', () => {
      new FormGroup({ control, other });
      other.enable();
      const evaluator = new CustomLayoutEvaluatorV2('{"valueFn": "formValue.other.length"}');
      evaluator.getValue(control).subscribe(write);
      expect(control.value, 'saved before').toBe(7);
      other.setValue('abc');
      expect(control.value).toBe(3);
      other.setValue(null);
      expect(control.value).toBe(null);
      control.setValue(3);
      // Emptying the field also cleared the remembered rule value, so a typed 3 does not count as
      // computed, though it equals the earlier result.
      expect(control.value, 'typed since').toBe(3);
    });

    it('empties a stored value of the rule when the rule gives none any more', () => {
      const group = new FormGroup({ control, other });
      other.enable();
      new CustomLayoutEvaluatorV2('{"valueFn": "6 / formValue.other"}').getValue(control).subscribe(write);
      // 6 / 2 equals the stored 3, so nothing is emitted, yet 3 is remembered as the rule's value.
      // That is why the failing division below empties the field.
      group.setValue({ control: 3, other: 2 });
      other.setValue(null);
      expect(control.value).toBe(null);
    });
  });
});
