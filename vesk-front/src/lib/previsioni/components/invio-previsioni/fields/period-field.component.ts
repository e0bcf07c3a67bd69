/*
 * Wraps the date range picker as a form field: the field's configuration supplies the presets,
 * while the control, label and error come from the base class.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { QorDateRangePicker, QorDateRangePreset } from '@qor/dates/date-range-picker.component';
import { QorFieldBase } from '@qor/forms/fields/field-base';

@Component({
  selector: 'zel-period-field',
  imports: [QorDateRangePicker, ReactiveFormsModule],
  template: `
    <qor-date-range-picker [error]="error()" [formControl]="_control" [label]="label" [presets]="_config" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PeriodField extends QorFieldBase<readonly QorDateRangePreset[]> {}
