import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { AbstractControl, FormControl, ValidatorFn, Validators } from '@angular/forms';
import { filter, skipWhile, startWith } from 'rxjs';
import { QorControlRenderer } from '@qor/forms/control-renderer';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormControl } from '@qor/forms/form-control';
import { DynamicField, dynamicFormField } from '../custom-input/dynamic-form-field';
import { fieldChoices } from '../custom-input/field-choices';
import { RequestState } from '../custom-input/field-rules';

const SILENT = { emitEvent: false, onlySelf: true };

/** The field that draws and checks each control of a page. It checks also while the page doesn't show the control. */
const fields = new WeakMap<AbstractControl, QorFormControl>();

const checkByField: ValidatorFn = (control) => {
  const field = fields.get(control);
  return field?.validator?.(field) ?? null;
};

/**
 * Edits a control of a page's form as the server describes its field. Of the inputs only the choices may change after
 * the start.
 */
@Component({
  selector: 'vesk-dynamic-form-field',
  imports: [QorControlRenderer],
  template: `
    @if (!field.hidden()) {
      <qor-control [fieldControl]="field" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DynamicFormFieldComponent implements OnInit {
  /** Must be in a form group, because the field's rules read the group's values. */
  readonly formControlRef = input.required<FormControl>();
  readonly fieldName = input<string | null>();
  readonly placeholder = input('');
  readonly dataType = input<string | null>();
  readonly maxLength = input<number | null>();
  readonly numericPrecision = input<number | null>();
  readonly numericScale = input<number | null>();
  /** Keys with their labels. */
  readonly choices = input<Record<string, string> | false | null>();
  readonly sortedChoices = input<string | false | null>();
  readonly floatLabel = input<'auto' | 'always'>('auto');
  readonly reclamo = input<RequestState | null>(null);
  readonly customLayout = input<string | null>();

  private readonly form = inject(QorFormBuilder);
  /** Skips empty lists at the start, because the page may load its choices later. */
  private readonly items = toObservable(
    computed(() => fieldChoices(this.choices() || {}, this.sortedChoices() || null)),
  ).pipe(skipWhile(({ length }) => !length));

  protected field!: QorFormControl;

  ngOnInit(): void {
    const pageControl = this.formControlRef();
    const choices = this.choices();
    const description: DynamicField = {
      name: this.fieldName(),
      caption: this.placeholder(),
      dataType: this.dataType(),
      maxLength: this.maxLength(),
      hasChoice: Boolean(choices),
      evaluatedChoice: choices || null,
      customLayout: this.customLayout(),
      readOnly: pageControl.disabled,
      get required() {
        return pageControl.hasValidator(Validators.required);
      },
      defaultValue: pageControl.value,
    };
    const { control, rules } = dynamicFormField(
      this.form,
      description,
      this.reclamo(),
      { floatLabel: this.floatLabel() },
      this.items,
    );
    this.field = control;
    control.setParent(pageControl.parent);
    control.open();
    attach(control, pageControl);
    if (rules.useValue) {
      pageControl.setValue(rules.value);
    }
  }
}

/** Joins the two controls: the page's control keeps the value and the errors of both, the field shows them. */
function attach(field: QorFormControl, pageControl: FormControl): void {
  fields.get(pageControl)?.stop();
  fields.set(pageControl, field);
  pageControl.addValidators(checkByField);
  pageControl.registerOnChange((value: unknown) => field.setValue(field.fromStored(value), SILENT));
  pageControl.registerOnDisabledChange((isDisabled) => field[isDisabled ? 'disable' : 'enable'](SILENT));
  let isCopyingErrors = false;
  const showErrors = () => {
    if (field.errors !== pageControl.errors) {
      isCopyingErrors = true;
      field.setErrors(pageControl.errors);
      isCopyingErrors = false;
    }
  };
  pageControl.events.pipe(startWith(null)).subscribe(() => {
    field[pageControl.touched ? 'markAsTouched' : 'markAsUntouched']({ onlySelf: true });
    showErrors();
  });
  field.events.subscribe(() => field.touched && pageControl.markAsTouched());
  field.valueChanges.subscribe((value) => {
    pageControl.markAsDirty();
    pageControl.setValue(value, { emitModelToViewChange: false });
  });
  field.statusChanges
    .pipe(
      filter(() => !isCopyingErrors),
      startWith(null),
    )
    .subscribe(() => {
      pageControl.updateValueAndValidity({ emitEvent: false });
      showErrors();
    });
}
