import { Directive, ElementRef, Injector, OnDestroy, effect, inject, input, untracked } from '@angular/core';
import { goToFirstError } from './first-error';
import { FormActions, QorFormContext } from './form-context';
import { QorFormGroup } from './form-group';

/**
 * Stands around the fields of a form that draws them itself. Where a form context stands around it, the buttons in
 * there run these actions with it. Nothing in a locked form can be reached.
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
      if (this.qorFormFields().refusals() && !this.qorFormFields().locked()) {
        goToFirstError(this.host, this.injector);
      }
    });
  }

  /** Who draws the form again lets its rules run again. */
  ngOnDestroy(): void {
    this.drawn?.leave();
  }

  private draw(form: QorFormGroup, actions: FormActions): void {
    if (form !== this.drawn) {
      this.drawn?.leave();
      form.enter();
      this.drawn = form;
    }
    this.context?.attach(form, actions);
  }
}
