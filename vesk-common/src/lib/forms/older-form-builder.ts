import { Injectable } from '@angular/core';
import { ControlOptions, ControlRenderConfig } from '@qor/forms/form-control';
import { QorFormBuilder } from '@qor/forms/form-builder';

/** For the older request types: a new list takes away what is chosen and no longer offered. */
@Injectable({ providedIn: 'root' })
export class OlderFormBuilder extends QorFormBuilder {
  override control<T>(
    value: T,
    label: string | null,
    renderer: ControlRenderConfig,
    options?: ControlOptions,
  ) {
    return super.control(value, label, { ...renderer, dropMissing: Boolean(renderer.items) }, options);
  }
}
