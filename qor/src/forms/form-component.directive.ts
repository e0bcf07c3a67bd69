import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  OnDestroy,
  effect,
  inject,
  input,
  untracked,
} from '@angular/core';
import { QorResponsiveContainer } from '../grid/responsive-container.directive';
import { goToFirstError } from './first-error';
import { FormActions, QorFormContext } from './form-context';
import { QorFormGroup } from './form-group';
import { QorGroup } from './group.component';

/**
 * Draws a form. Where a form context stands around it, the buttons in there run these actions with it. Nothing in a
 * locked form can be reached.
 */
@Component({
  selector: '[qorFormComponent]',
  imports: [QorGroup],
  template: '<qor-group [group]="qorFormComponent()" />',
  styles: ':host { display: block }',
  hostDirectives: [QorResponsiveContainer],
  host: { '[inert]': 'qorFormComponent().locked()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorFormComponentDirective implements OnDestroy {
  readonly qorFormComponent = input.required<QorFormGroup>();
  readonly qorFormComponentActions = input<FormActions>({});

  private readonly context = inject(QorFormContext, { optional: true });
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private drawn?: QorFormGroup;

  constructor() {
    effect(() => {
      const form = this.qorFormComponent();
      const actions = this.qorFormComponentActions();
      untracked(() => this.draw(form, actions));
    });
    effect(() => {
      if (this.qorFormComponent().refusals() && !this.qorFormComponent().locked()) {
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
