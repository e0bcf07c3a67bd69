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
import { QorFormGroup } from '@qor/forms/form-group';
import { QorFormGroupComponent } from '@vesk-common/forms/form-group.component';
import { getModuli } from '@vesk-common/moduli/store/moduli.selectors';
import { stateObservableValue } from '@vesk-common/state-utils';
import { SpecializedFormEnvironment, SpecializedFormParameters } from './models/specialized-form';
import { FormConfigurationService } from './providers/form-configuration.service';
import { patchStored } from './utils/patch-stored';

type AidFields = Record<string, unknown>;

/**
 * The own form of an automated request type, as one control of the form around it: that one holds all its values
 * while they are right, and null otherwise. A type without such a form draws nothing.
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
  // The buttons around it belong to the whole request.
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
  /** It is told only after the value whether it is disabled: a request that was sent keeps what is no longer offered. */
  readonly formControl = input<AbstractControl>();

  title = '';
  formGroup?: QorFormGroup;
  readonly isDisabled = new BehaviorSubject(false);

  private readonly forms = inject(FormConfigurationService);
  private readonly store = inject(Store);
  private readonly changeDetector = inject(ChangeDetectorRef);
  private onChange?: (value: AidFields | null) => void;

  protected readonly isReadonly = toSignal(this.isDisabled, { requireSync: true });

  /** Before the control around it hands over its value: the form must stand by then. */
  ngOnInit(): void {
    const motivoGuid = this.motivoGuid()?.toUpperCase();
    this.isDisabled.next(Boolean(this.formControl()?.disabled));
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
    }
  }

  registerOnChange(onChange: (value: AidFields | null) => void): void {
    this.onChange = onChange;
    this.report();
  }

  registerOnTouched(): void {}

  setDisabledState(isDisabled: boolean): void {
    this.isDisabled.next(isDisabled);
  }

  /** Shows all that is wrong, and leads to the first of it. */
  markAllAsDirtyAndTouched(): void {
    if (this.formGroup) {
      this.subscribe(this.formGroup.check());
    }
  }

  /** The errors of the form itself, then those of its controls by name. */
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
      // What is drawn around it may have read the control before.
      this.changeDetector.markForCheck();
    }
  }
}
