import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { Validators } from '@angular/forms';
import { showsAllLines } from '../../select/list-item';
import { QorListItemLines } from '../../select/list-item-lines.component';
import { QorFormControlRendererBase } from '../control-renderer';
import type { SelectConfig } from './field.component';
import { standsAboveField } from './label-place';
import { TypedConfig, typedValue } from './typed-value';

type ReadonlyConfig = TypedConfig & Pick<SelectConfig, 'useDescription' | 'useMeta' | 'triggerMode'>;

/** A read-only value, in the same frame as an editable field. */
@Component({
  selector: 'qor-readonly-field, qor-readonly-options-field, qor-readonly-data-field',
  imports: [QorListItemLines],
  template: `
    <fieldset [class.above]="labelStandsAbove">
      <legend>{{ _control.label }}</legend>
      <span>
        @if (isAwaited()) {
          Caricamento in corso…
        } @else if (isFull) {
          @for (item of chosen(); track item.value) {
            <qor-list-item-lines
              [item]="item"
              [useDescription]="_config?.useDescription ?? false"
              [useMeta]="_config?.useMeta ?? false"
            />
          }
        } @else {
          {{ text() }}
        }
      </span>
    </fieldset>
  `,
  styleUrl: './readonly-field.component.scss',
  host: { class: 'qor-readonly-field' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class QorReadonlyField extends QorFormControlRendererBase<ReadonlyConfig | null> {
  protected readonly labelStandsAbove = standsAboveField(this._control.label);
  protected readonly isFull = showsAllLines(
    this._config?.triggerMode,
    this._config?.useDescription || this._config?.useMeta,
  );

  /** A stored value that the list lacks is shown as it is. */
  protected readonly chosen = computed(() => {
    const values = [this._control.state().value].flat();
    return this._control.offered().filter((item) => values.includes(item.value));
  });
  /** The control holds a choice whose text isn't known yet. */
  protected readonly isAwaited = computed(
    () =>
      this._control.isListPending() && !this.chosen().length && !Validators.required(this._control.state()),
  );
  protected readonly text = computed(() => {
    const { renderer, value } = this._control.state();
    return renderer.items
      ? this.chosen()
          .map(({ label }) => label)
          .join(',')
      : typedValue(value, this._config);
  });
}
