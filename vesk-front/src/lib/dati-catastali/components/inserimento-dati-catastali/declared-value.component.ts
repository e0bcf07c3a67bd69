import { ChangeDetectionStrategy, Component } from '@angular/core';
import { QorReadonlyField } from '@qor/forms/fields/readonly-field.component';

/** A read-only value among the fields, without a frame. */
@Component({
  selector: 'zel-declared-value',
  template: `
    <div class="dalo-detail-card-item__label">{{ _control.label }}</div>
    <div class="dalo-detail-card-item__value">{{ text() }}</div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeclaredValueComponent extends QorReadonlyField {}
