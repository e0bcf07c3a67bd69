import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  OnInit,
  forwardRef,
  inject,
  input,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl, ControlValueAccessor, NG_VALUE_ACCESSOR, ValidationErrors } from '@angular/forms';
import { MatCard } from '@angular/material/card';
import { Store } from '@ngrx/store';
import { BehaviorSubject, merge } from 'rxjs';
import { ReactiveComponent } from '@qor/core/reactive-component';
import { QorFormContext } from '@qor/forms/form-context';
import { QorFormControl } from '@qor/forms/form-control';
import { QorFormGroup } from '@qor/forms/form-group';
import { QorFormGroupComponent } from '@vesk-common/forms/form-group.component';
import { getModuli } from '@vesk-common/moduli/store/moduli.selectors';
import { stateObservableValue } from '@vesk-common/state-utils';
import { SpecializedFormEnvironment, SpecializedFormParameters } from './models/specialized-form';
import { FormConfigurationService } from './providers/form-configuration.service';
import { patchStored } from './utils/patch-stored';

type AidFields = Record<string, unknown>;

/**
 * The specialized form of an automated request type, as a single control. Its value holds all fields while they
 * are valid, and is null otherwise. For a type without such a form nothing is shown.
 */
@Component({
  selector: 'zel-reclamo-dynamic-configuration',
  imports: [MatCard, QorFormGroupComponent],
  templateUrl: './reclamo-dynamic-configuration.component.html',
  styleUrl: './reclamo-dynamic-configuration.component.scss',
  providers: [
    {
      provide: NG_VALUE_ACCESSOR,
      useExisting: forwardRef(() => ReclamoDynamicConfigurationComponent),
      multi: true,
    },
  ],
  // No context here, because the buttons belong to the form of the whole request.
  viewProviders: [{ provide: QorFormContext, useValue: null }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReclamoDynamicConfigurationComponent
  extends ReactiveComponent
  implements OnInit, ControlValueAccessor
{
  readonly motivoGuid = input<string | null>();
  readonly environment = input.required<SpecializedFormEnvironment>();
  readonly fnParameters = input<Omit<SpecializedFormParameters, 'isDisabled'> | null>();
  /**
   * The control of this component. It is read at the start, because Angular sets the value first, and a sent request has
   * to keep choices that are no longer offered.
   */
  readonly formControl = input<AbstractControl>();

  title = '';
  formGroup?: QorFormGroup;
  readonly isDisabled = new BehaviorSubject(false);

  private readonly forms = inject(FormConfigurationService);
  private readonly store = inject(Store);
  private readonly changeDetector = inject(ChangeDetectorRef);
  private onChange?: (value: AidFields | null) => void;

  protected readonly isReadonly = toSignal(this.isDisabled, { requireSync: true });

  /** The form has to exist before Angular writes the value of the control. */
  ngOnInit(): void {
    const motivoGuid = this.motivoGuid()?.toUpperCase();
    this.setDisabledState(Boolean(this.formControl()?.disabled));
    const form = this.forms.get(motivoGuid, this.environment(), {
      ...this.fnParameters(),
      isDisabled: this.isDisabled,
      motivoGuid,
      environment: this.environment(),
      moduli: stateObservableValue(this.store.select(getModuli)).moduli,
    });
    if (form) {
      this.title = form.title;
      this.formGroup = form.formGroup;
      this.formGroup.setReadonly(this.isDisabled.value);
      this.subscribe(merge(form.formGroup.statusChanges, form.formGroup.valueChanges), () => this.report());
    }
  }

  writeValue(stored: AidFields | null | undefined): void {
    if (this.formGroup) {
      patchStored(this.formGroup, stored);
      // A value of null has emptied the control, but the form keeps its values.
      this.report();
    }
  }

  registerOnChange(onChange: (value: AidFields | null) => void): void {
    this.onChange = onChange;
    this.report();
  }

  registerOnTouched(): void {}

  setDisabledState(isDisabled: boolean): void {
    const control = this.formControl();
    this.isDisabled.next(isDisabled || (control instanceof QorFormControl && control.readonly()));
  }

  /** Shows all errors and scrolls to the first one. */
  markAllAsDirtyAndTouched(): void {
    if (this.formGroup) {
      this.subscribe(this.formGroup.check());
    }
  }

  /** The errors of the group, then those of its controls, by name. */
  getFormErrors(): (ValidationErrors | [string, ValidationErrors] | null)[] | undefined {
    if (!this.formGroup) {
      return undefined;
    }
    const ofControls = Object.entries(this.formGroup.controls).flatMap(
      ([name, { errors }]): [string, ValidationErrors][] => (errors ? [[name, errors]] : []),
    );
    return [this.formGroup.errors, ...ofControls];
  }

  private report(): void {
    if (this.formGroup && this.onChange) {
      const { invalid, pending } = this.formGroup;
      this.onChange(invalid || pending ? null : this.formGroup.getRawValue());
      // Components around this one may have read the control before.
      this.changeDetector.markForCheck();
    }
  }
}
