/*
 * Gives button controls two shared signals: whether the value is confirmed, and whether the button
 * is disabled by its configuration or by a read-only control.
 */
import { Directive, computed } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { QorFieldBase } from '@qor/forms/fields/field-base';
import { ValueSource, follow } from '@qor/forms/form-control';

export interface ButtonRendererConfig {
  disabled?: ValueSource<boolean>;
}

/** A control with one button, whose value must be true. */
@Directive()
export abstract class ButtonRendererBase<C extends ButtonRendererConfig> extends QorFieldBase<C> {
  /**
   * Starts as true, so the button cannot be pressed before the configured source has given a
   * value.
   */
  private readonly isDisabled = toSignal(follow(this._config.disabled ?? false, this._control), {
    initialValue: true,
  });

  protected readonly isConfirmed = computed(() => {
    const { invalid, value } = this._control.state();
    return value === true && !invalid;
  });
  protected readonly $disabled = computed(() => this.isDisabled() || this.isReadonly());
}
