import { Directive, OnInit, forwardRef, input } from '@angular/core';
import { AbstractControl, UntypedFormGroup } from '@angular/forms';

export type AppendedFormFactory = (initialValue?: object) => Record<string, AbstractControl>;

/** Injected by a widget inside a form, to add its controls to the form group of its host. */
export abstract class AppendFormControls {
  /** Call it in the constructor, because the controls are made once, at the start. */
  abstract useFormFactory(formFactory: AppendedFormFactory): void;
}

@Directive({
  selector: '[appendFormControls]',
  providers: [{ provide: AppendFormControls, useExisting: forwardRef(() => AppendFormControlsDirective) }],
})
export class AppendFormControlsDirective extends AppendFormControls implements OnInit {
  readonly formGroup = input<UntypedFormGroup | null>(undefined, { alias: 'appendFormControls' });
  readonly initialValue = input<object | null>();

  private formFactory?: AppendedFormFactory;

  useFormFactory(formFactory: AppendedFormFactory): void {
    this.formFactory = formFactory;
  }

  ngOnInit(): void {
    const formGroup = this.formGroup();
    const initialValue = this.initialValue() ?? undefined;
    if (!formGroup || !this.formFactory) {
      return;
    }
    for (const [name, control] of Object.entries(this.formFactory(initialValue))) {
      formGroup.addControl(name, control);
    }
    if (initialValue) {
      formGroup.patchValue(initialValue);
    }
  }
}
