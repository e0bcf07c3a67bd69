import { Injectable } from '@angular/core';
import { AsyncValidatorFn, ValidatorFn } from '@angular/forms';
import { Observable, combineLatest, distinctUntilChanged, map, of } from 'rxjs';
import { ControlOptions, ControlRenderConfig, QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { GroupLayout, LayoutCell, LayoutSection, cellClasses } from '@qor/forms/group-layout';

type Rule = (control: QorFormControl) => Observable<boolean>;

/** One control of a form. Its rules are called once it is in its group. */
export interface QorFormControlConfig extends Pick<
  ControlOptions,
  'validators' | 'asyncValidators' | 'hint' | 'floatLabel' | 'placeholder' | 'required' | 'actions'
> {
  value?: unknown;
  label?: string;
  /** Made by `qorRenderInput` or a similar function. */
  renderer: ControlRenderConfig;
  hidden?: Rule;
  disabled?: Rule;
}

export interface QorLayoutField {
  name: string;
  /** Columns of twelve, from the narrowest form to the widest; 0 hides the field at that width. */
  size?: readonly number[];
  fieldClass?: string;
}

export interface QorLayoutSection {
  title?: string;
  subtitle?: string;
  /** A panel, closed at first. */
  expandable?: boolean;
  rows: readonly (readonly (string | QorLayoutField)[])[];
}

export interface QorFormGroupConfig {
  controls: Record<string, QorFormControlConfig>;
  layout: readonly QorLayoutSection[];
  validators?: ValidatorFn | ValidatorFn[];
  asyncValidators?: AsyncValidatorFn | AsyncValidatorFn[];
}

/** Creates the forms of first-generation requests from records that list controls and layout separately. */
@Injectable({ providedIn: 'root' })
export class QorFormsService {
  /** `enabledState$` enables or disables every control in the layout. While it gives null, their own rules decide. */
  createFormGroup(
    cfg: QorFormGroupConfig,
    enabledState$?: Observable<boolean | null>,
  ): QorFormGroup<Record<string, QorFormControl>> {
    const laidOut = cfg.layout.flatMap(({ rows }) => rows.flat().map(nameOf));
    const unknown = laidOut.find((name) => !cfg.controls[name]);
    if (unknown !== undefined) {
      throw new Error(`The layout names "${unknown}", which is no control of the form.`);
    }
    const controls = Object.entries(cfg.controls).map(([name, control]): [string, QorFormControl] => [
      name,
      this.createFormControl(laidOut.includes(name) ? force(control, enabledState$) : withoutRules(control)),
    ]);
    const group = new QorFormGroup(Object.fromEntries(controls), toGroupLayout(cfg.layout));
    group.setValidators(cfg.validators ?? null);
    group.setAsyncValidators(cfg.asyncValidators ?? null);
    group.updateValueAndValidity({ emitEvent: false });
    return group;
  }

  createFormControl({
    value = null,
    label = '',
    renderer,
    ...options
  }: QorFormControlConfig): QorFormControl {
    return new QorFormControl(value, label, renderer, options);
  }
}

function force(control: QorFormControlConfig, forced$?: Observable<boolean | null>): QorFormControlConfig {
  const { hidden, disabled = hidden } = control;
  if (!forced$) {
    return control;
  }
  return {
    ...control,
    disabled: (self) =>
      combineLatest([disabled?.(self) ?? of(false), forced$.pipe(distinctUntilChanged())]).pipe(
        map(([isDisabled, isEnabled]) => (typeof isEnabled === 'boolean' ? !isEnabled : isDisabled)),
      ),
  };
}

/** A control outside the layout is never hidden or disabled. */
function withoutRules(control: QorFormControlConfig): QorFormControlConfig {
  return { ...control, hidden: undefined, disabled: undefined };
}

/** Converts a layout of first-generation requests, for groups that are created in another way. */
export function toGroupLayout(sections: readonly QorLayoutSection[]): GroupLayout {
  return { sections: sections.map(toSection) };
}

function toSection({ title, subtitle, expandable = false, rows }: QorLayoutSection): LayoutSection {
  return {
    title,
    subtitle,
    look: expandable ? 'panel' : 'plain',
    startsClosed: expandable,
    rows: rows.map((row) => row.map(toCell)),
  };
}

function toCell(field: string | QorLayoutField): LayoutCell {
  const { name, size, fieldClass = '' }: QorLayoutField = typeof field === 'string' ? { name: field } : field;
  return { path: name, classes: `${fieldClass} ${cellClasses(size)}`.trim() };
}

function nameOf(field: string | QorLayoutField): string {
  return typeof field === 'string' ? field : field.name;
}
