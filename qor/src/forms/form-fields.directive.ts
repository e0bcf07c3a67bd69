import { Directive, ElementRef, Injector, OnDestroy, effect, inject, input, untracked } from '@angular/core';
import { goToFirstError } from './first-error';
import { FormActions, QorFormContext } from './form-context';
import { QorFormGroup } from './form-group';

/**
 * For components that draw the fields of a form themselves. The buttons of the `QorFormContext` around it run these
 * actions. A locked form is inert.
 */
@Directive({
  selector: '[qorFormFields]',
  host: { '[inert]': 'qorFormFields().locked()' },
})
export class QorFormFields implements OnDestroy {
  readonly qorFormFields = input.required<QorFormGroup>();
  readonly qorFormFieldsActions = input<FormActions>({});

  private readonly context = inject(QorFormContext, { optional: true });
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private drawn?: QorFormGroup;

  constructor() {
    effect(() => {
      const form = this.qorFormFields();
      const actions = this.qorFormFieldsActions();
      untracked(() => this.draw(form, actions));
    });
    effect(() => {
      if (this.qorFormFields().failedChecks() && !this.qorFormFields().locked()) {
        goToFirstError(this.host, this.injector);
      }
    });
  }

  /** The rules start again when the form is drawn again. */
  ngOnDestroy(): void {
    this.drawn?.close();
  }

  private draw(form: QorFormGroup, actions: FormActions): void {
    if (form !== this.drawn) {
      this.drawn?.close();
      form.open();
      this.drawn = form;
    }
    this.context?.attach(form, actions);
  }
}
