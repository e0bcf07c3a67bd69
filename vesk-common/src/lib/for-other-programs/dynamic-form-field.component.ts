import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { AbstractControl, FormControl, ValidatorFn, Validators } from '@angular/forms';
import { filter, startWith } from 'rxjs';
import { QorControlRenderer } from '@qor/forms/control-renderer';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormControl } from '@qor/forms/form-control';
import { DynamicField, dynamicFormField } from '../custom-input/dynamic-form-field';
import { fieldChoices } from '../custom-input/field-choices';
import { RequestState } from '../custom-input/field-rules';

const SILENT = { emitEvent: false, onlySelf: true };

/** What draws and checks each control that a page has handed over. It goes on checking while the page draws nothing. */
const fields = new WeakMap<AbstractControl, QorFormControl>();

const checkByField: ValidatorFn = (control) => {
  const field = fields.get(control);
  return field?.validator?.(field) ?? null;
};

/** Edits a control of a page's own form as the server describes its field. What it is set to counts from the start. */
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
  /** It stands in a group, whose values the field's rules read. */
  readonly formControlRef = input.required<FormControl>();
  readonly fieldName = input<string | null>();
  readonly placeholder = input('');
  readonly dataType = input<string | null>();
  readonly maxLength = input<number | null>();
  readonly numericPrecision = input<number | null>();
  readonly numericScale = input<number | null>();
  /** Labels by their keys. */
  readonly choices = input<Record<string, string> | false | null>();
  readonly sortedChoices = input<string | false | null>();
  readonly floatLabel = input<'auto' | 'always'>('auto');
  readonly reclamo = input<RequestState | null>(null);
  readonly customLayout = input<string | null>();

  private readonly form = inject(QorFormBuilder);
  private readonly items = toObservable(
    computed(() => fieldChoices(this.choices() || {}, this.sortedChoices() || null)),
  );

  protected field!: QorFormControl;

  ngOnInit(): void {
    const held = this.formControlRef();
    const choices = this.choices();
    const description: DynamicField = {
      name: this.fieldName(),
      caption: this.placeholder(),
      dataType: this.dataType(),
      maxLength: this.maxLength(),
      hasChoice: Boolean(choices),
      evaluatedChoice: choices || null,
      customLayout: this.customLayout(),
      readOnly: held.disabled,
      get required() {
        return held.hasValidator(Validators.required);
      },
      defaultValue: held.value,
    };
    const { control, rules } = dynamicFormField(
      this.form,
      description,
      this.reclamo(),
      { floatLabel: this.floatLabel() },
      this.items,
    );
    this.field = control;
    control.setParent(held.parent);
    control.start();
    attach(control, held);
    if (rules.useValue) {
      held.setValue(rules.value);
    }
  }
}

/** The page's control keeps the value, and the errors of both: the field shows them. */
function attach(field: QorFormControl, held: FormControl): void {
  fields.get(held)?.stop();
  fields.set(held, field);
  held.addValidators(checkByField);
  held.registerOnChange((value: unknown) => field.setValue(field.fromStored(value), SILENT));
  held.registerOnDisabledChange((isDisabled) => field[isDisabled ? 'disable' : 'enable'](SILENT));
  let isShowing = false;
  const showErrors = () => {
    if (field.errors !== held.errors) {
      isShowing = true;
      field.setErrors(held.errors);
      isShowing = false;
    }
  };
  held.events.pipe(startWith(null)).subscribe(() => {
    field[held.touched ? 'markAsTouched' : 'markAsUntouched']({ onlySelf: true });
    showErrors();
  });
  field.events.subscribe(() => field.touched && held.markAsTouched());
  field.valueChanges.subscribe((value) => {
    held.markAsDirty();
    held.setValue(value, { emitModelToViewChange: false });
  });
  field.statusChanges
    .pipe(
      filter(() => !isShowing),
      startWith(null),
    )
    .subscribe(() => {
      held.updateValueAndValidity({ emitEvent: false });
      showErrors();
    });
}
