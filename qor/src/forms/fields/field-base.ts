import { Directive, computed, inject } from '@angular/core';
import { QorErrorMessagesService } from '../../error-messages/error-messages.service';
import { QorFormControlRendererBase } from '../control-renderer';

let count = 0;

/** Base of the editable fields. */
@Directive()
export abstract class QorFieldBase<C = unknown> extends QorFormControlRendererBase<C> {
  private readonly messages = inject(QorErrorMessagesService);

  protected readonly id = `qor-field-${++count}`;
  protected readonly label = this._control.label;
  /** Null if the hint is a button, which `qor-control` draws. */
  protected readonly hint = computed(() => {
    const hint = this._control.hint();
    return typeof hint === 'object' ? null : hint;
  });
  protected readonly error = computed(() => {
    const { errors, options } = this._control.state();
    return this._control.notice() ?? (errors ? this.messages.text(errors, options.errorMessages) : '');
  });
  /** The hint, shown below an error because it often explains the value. Null if the error contains the same text. */
  protected readonly hintBelowError = computed(() => {
    const hint = this.hint();
    return hint && !this.error().includes(hint) ? hint : null;
  });
  /** For fields outside a `mat-form-field`, which shows errors by itself. */
  protected readonly showsError = computed(() => {
    const { invalid, notice, touched } = this._control.state();
    return Boolean(notice()) || (invalid && touched);
  });
}
