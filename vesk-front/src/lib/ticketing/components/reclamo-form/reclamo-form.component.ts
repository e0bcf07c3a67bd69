import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ReclamoResourceWithConfig } from '@vesk-common/ticketing/models/reclamo';
import { ReclamoFormConfig } from '../../models/reclamo-form.models';

/** A request, from its first word until it is sent, and whatever can be read or changed of it later. */
@Component({
  selector: 'zel-reclamo-form, [zel-reclamo-form]',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReclamoFormComponent {
  readonly config = input.required<ReclamoFormConfig>();
  /** Absent for a new request. */
  readonly reclamoRes = input<ReclamoResourceWithConfig | null>();
  /** It stands in a dialog, which it closes and resizes. */
  readonly asModal = input(false);
}
