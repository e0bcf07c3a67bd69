import { ChangeDetectionStrategy, Component, LOCALE_ID, computed, inject } from '@angular/core';
import { formatDate } from '@angular/common';
import { toTypedNumber } from '../../number/number-text';
import { QorFormControlRendererBase } from '../control-renderer';
import { standsAboveField } from './label-place';

/** A value that can be read and not changed, in the frame that its field would have. */
@Component({
  selector: 'qor-readonly-field',
  template: `
    <fieldset [class.above]="labelStandsAbove">
      <legend>{{ _control.label }}</legend>
      <span>{{ text() }}</span>
    </fieldset>
  `,
  styleUrl: './readonly-field.component.scss',
  host: { class: 'qor-readonly-field' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorReadonlyField extends QorFormControlRendererBase<{ type?: string; format?: string } | null> {
  private readonly locale = inject(LOCALE_ID);

  protected readonly labelStandsAbove = standsAboveField(this._control.label);

  protected readonly text = computed(() => {
    this._control.checked();
    const value: unknown = this._control.value;
    if (this._control.renderer.items) {
      const values = Array.isArray(value) ? value : [value];
      const chosen = this._control.items().filter((item) => values.includes(item.value));
      return chosen.map(({ label }) => label).join(',');
    }
    return this.write(value);
  });

  private write(held: unknown): string {
    const isDay = this._config?.type === 'date' && typeof held === 'string' && held;
    const value = isDay ? new Date(held.length > 10 ? held : `${held}T00:00:00`) : held;
    if (value instanceof Date) {
      return formatDate(value, this._config?.format ?? 'dd/MM/yyyy', this.locale);
    }
    return typeof value === 'number' ? toTypedNumber(value) : String(value ?? '');
  }
}
