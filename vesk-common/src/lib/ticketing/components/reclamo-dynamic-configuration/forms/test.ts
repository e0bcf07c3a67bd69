/*
 * Builds a small fixed form through `QorFormsService` from a description of its control and
 * layout, without requests or settings.
 */
import { of } from 'rxjs';
import { qorRenderInput } from '@qor/forms/fields/render';
import { QorFormsService } from '@vesk-common/forms/forms.service';
import { SpecializedForm } from '../models/specialized-form';
import { InjectorWrapper } from '../providers/injector-wrapper';

/** A form with one field, for tests of pages that embed specialized forms. */
export function GetTest(injector: InjectorWrapper): SpecializedForm {
  const formGroup = injector.get(QorFormsService).createFormGroup({
    controls: {
      g: {
        label: 'Campo disabilitato che vale 5',
        value: 4,
        // `of(true)` emits as soon as it is subscribed to and never changes, so the field stays
        // locked.
        disabled: () => of(true),
        renderer: qorRenderInput({ type: 'number' }),
      },
    },
    layout: [{ rows: [['g']] }],
  });
  return { title: 'Test B', formGroup };
}
