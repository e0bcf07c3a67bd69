import { Injectable } from '@angular/core';
import { SelectConfig } from '@qor/forms/fields/field.component';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { ControlOptions, OptionSource } from '@qor/forms/form-control';

/** For the older request types: a new list takes away what is chosen and no longer offered. */
@Injectable({ providedIn: 'root' })
export class OlderFormBuilder extends QorFormBuilder {
  override select<T>(
    value: T,
    label: string,
    source: OptionSource,
    options: ControlOptions & SelectConfig = {},
  ) {
    // Who has chosen several would not see that one of them went.
    return super.select(value, label, source, { dropMissing: !options.multiple, ...options });
  }
}
