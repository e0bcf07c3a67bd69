import { ChangeDetectionStrategy, Component, afterRenderEffect, untracked, viewChild } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { QorFormControlRendererBase } from '@qor/forms/control-renderer';
import { ControlRenderConfig } from '@qor/forms/form-control';
import { ReclamoDynamicConfigurationComponent } from '@vesk-common/ticketing/components/reclamo-dynamic-configuration/reclamo-dynamic-configuration.component';
import { SpecializedFormInputs } from '../control-factories/specialized-form-inputs';

/** A form of the first generation inside a single control, which holds all its values. */
@Component({
  selector: 'zel-ticket-specialized-form',
  imports: [ReactiveFormsModule, ReclamoDynamicConfigurationComponent],
  template: `
    <zel-reclamo-dynamic-configuration
      environment="user"
      [fnParameters]="_config"
      [formControl]="_control"
      [motivoGuid]="_config.motivoGuid"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketSpecializedFormRenderer extends QorFormControlRendererBase<SpecializedFormInputs> {
  private readonly form = viewChild.required(ReclamoDynamicConfigurationComponent);

  constructor() {
    super();
    afterRenderEffect(() => {
      const isReadonly = this.isReadonly();
      // The rules of the form inside read signals, too. They would run this effect again without end.
      untracked(() => this.form().setDisabledState(isReadonly));
    });
    // The fields inside show their errors once the control is touched. Each value from inside makes it dirty.
    afterRenderEffect(() => {
      if (this._control.state().touched) {
        this.form().formGroup?.markAllAsTouched();
      }
    });
  }
}

export function renderTicketSpecializedForm(
  configuration: SpecializedFormInputs,
): ControlRenderConfig<SpecializedFormInputs> {
  return {
    configuration,
    controlComponent: TicketSpecializedFormRenderer,
    controlReadonlyComponent: TicketSpecializedFormRenderer,
  };
}
