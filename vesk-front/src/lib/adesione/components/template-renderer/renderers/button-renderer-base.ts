import { Directive, computed } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { QorFieldBase } from '@qor/forms/fields/field-base';
import { Live, follow } from '@qor/forms/form-control';

export interface ButtonRendererConfig {
  disabled?: Live<boolean>;
}

/** A control that is answered with one button, and has to be true. */
@Directive()
export abstract class ButtonRendererBase<C extends ButtonRendererConfig> extends QorFieldBase<C> {
  private readonly isClosed = toSignal(follow(this._config.disabled ?? false, this._control), {
    initialValue: true,
  });

  protected readonly isConfirmed = computed(() => this._control.state().value === true);
  protected readonly $disabled = computed(() => this.isClosed() || this.isReadonly());
}
