/*
 * Turns a start value, a label and one record of options into a `QorFormControl`, paired with the
 * renderer for its kind of field. The record goes two ways: to the `qorRender` function as
 * settings of the field, and to the control as its rules. The methods for single fields all end in
 * `control`, while `group` joins finished controls into a `QorFormGroup`, whose constructor starts
 * their rules. The builder keeps no state, so forms can share one instance.
 */
import { Injectable } from '@angular/core';
import { Validators } from '@angular/forms';
import { ChoiceConfig } from './fields/choice-field.component';
import { DateConfig, InputConfig, SelectConfig } from './fields/field.component';
import { PhoneConfig } from './fields/phone-field.component';
import {
  qorRenderCheckbox,
  qorRenderChoices,
  qorRenderDate,
  qorRenderInput,
  qorRenderPhone,
  qorRenderSelect,
} from './fields/render';
import { ControlOptions, ControlRenderConfig, OptionSource, QorFormControl } from './form-control';
import { Controls, Conversion, QorFormGroup } from './form-group';
import { GroupLayout, qorRenderStackedGroup } from './group-layout';

type InputOptions = ControlOptions & Omit<InputConfig, 'type'>;
type NumberOptions = ControlOptions & Pick<InputConfig, 'isWhole'>;

/** Creates the controls and groups of forms. Options of a control and settings of its field are in one record. */
@Injectable({ providedIn: 'root' })
export class QorFormBuilder {
  control<T>(value: T, label: string | null, renderer: ControlRenderConfig, options?: ControlOptions) {
    // A null label becomes "", because the control's label is always a string.
    return new QorFormControl<T>(value, label ?? '', renderer, options);
  }

  input(value: string | null, label: string, options: InputOptions = {}) {
    return this.control(value, label, qorRenderInput(options), options);
  }

  /** A text of several lines. */
  lines(value: string | null, label: string, options: InputOptions = {}) {
    return this.control(value, label, qorRenderInput({ ...options, type: 'lines' }), options);
  }

  /** A code that is printed in groups, such as an IBAN. */
  code(value: string | null, label: string, options: InputOptions = {}) {
    return this.control(value, label, qorRenderInput({ ...options, type: 'code' }), options);
  }

  email(value: string | null, label: string, options: InputOptions = {}) {
    // `flat` accepts one validator or a list: [[a, b], email] becomes [a, b, email], and without
    // validators only [email] is left.
    const validators = [options.validators ?? [], Validators.email].flat();
    // The order of the spreads decides who wins: a caller may replace `autocomplete`, but not
    // `type`. `validators` comes after the options, or the caller's own list would displace the
    // merged one.
    return this.control(value, label, qorRenderInput({ autocomplete: 'email', ...options, type: 'email' }), {
      ...options,
      validators,
    });
  }

  password(value: string | null, label: string, options: InputOptions = {}) {
    return this.control(value, label, qorRenderInput({ ...options, type: 'password' }), options);
  }

  number(value: number | null, label: string, options: NumberOptions = {}) {
    // `holds` stands before the options, so a caller can override it. The control converts its
    // first value and later stored ones by it.
    return this.control(value, label, qorRenderInput({ ...options, type: 'number' }), {
      holds: 'number',
      ...options,
    });
  }

  phoneNumber(value: string | null, label: string, options: ControlOptions & PhoneConfig = {}) {
    return this.control(value, label, qorRenderPhone(options), options);
  }

  date(value: Date | null, label: string, options: ControlOptions & DateConfig = {}) {
    return this.control(value, label, qorRenderDate(options), { holds: 'day', ...options });
  }

  checkbox(value: boolean | null, label: string, options?: ControlOptions) {
    return this.control(value, label, qorRenderCheckbox(), { holds: 'flag', ...options });
  }

  select<T>(value: T, label: string, source: OptionSource, options: ControlOptions & SelectConfig = {}) {
    // The control isn't handed the list itself: it follows the `items` of its renderer.
    return this.control(value, label, qorRenderSelect({ ...options, options: source }), options);
  }

  selectMultiple<T>(
    value: readonly T[] | null,
    label: string,
    source: OptionSource,
    options: ControlOptions & SelectConfig = {},
  ) {
    // `multiple` comes last, so the options can't switch it off. The control's value is then a
    // list or null.
    return this.select(value, label, source, { ...options, multiple: true });
  }

  radio<T>(value: T, label: string, source: OptionSource, options: ControlOptions & ChoiceConfig = {}) {
    return this.control(value, label, qorRenderChoices({ ...options, options: source }), options);
  }

  /** Without a layout the controls stand one below the other, in their order. */
  group<C extends Controls>(
    controls: C,
    layout: GroupLayout = qorRenderStackedGroup(Object.keys(controls)),
    { readonly, conversions }: { readonly?: boolean; conversions?: { [K in keyof C]?: Conversion } } = {},
  ): QorFormGroup<C> {
    // An omitted `readonly` stays undefined, so the group follows the one around it. False keeps
    // it editable even inside a read-only group.
    return new QorFormGroup(controls, layout, readonly, conversions);
  }
}
