import { Observable, map } from 'rxjs';
import { QorChoiceField } from '@qor/forms/fields/choice-field.component';
import { DateConfig, InputConfig, QorDateRange, QorField } from '@qor/forms/fields/field.component';
import { QorReadonlyField } from '@qor/forms/fields/readonly-field.component';
import { qorRenderChoices, qorRenderSelect as renderSelect } from '@qor/forms/fields/render';
import { ControlRenderConfig, QorFormControl } from '@qor/forms/form-control';
import { QorListItem } from '@qor/select/list-item';
import { QorSliderRenderer } from './slider-renderer.component';

export { qorRenderDate as qorRenderData, qorRenderInput } from '@qor/forms/fields/render';
export type { DateConfig as QorDataRendererConfig, InputConfig as QorInputRendererConfig, QorDateRange };

/** The fields under the names that other programs use. The fields also have selectors for these names. */
export {
  QorChoiceField as QorOptionsRenderer,
  QorField as QorDataRenderer,
  QorField as QorInputRenderer,
  QorField as QorSelectRenderer,
  QorReadonlyField,
  QorReadonlyField as QorReadonlyDataField,
  QorReadonlyField as QorReadonlyOptionsField,
  QorSliderRenderer,
};

export const QOR_FORMS_RENDERERS = [QorField, QorChoiceField, QorReadonlyField, QorSliderRenderer];

type OptionsFactory = (control: QorFormControl) => Observable<readonly QorListItem[]>;

export interface QorSelectRendererConfig {
  optionsFactory: OptionsFactory;
  multiple?: boolean;
  searchable?: boolean;
}

export interface QorOptionsRendererConfig {
  optionsFactory: OptionsFactory;
  multiple?: boolean;
}

export function qorRenderSelect({ optionsFactory, ...config }: QorSelectRendererConfig): ControlRenderConfig {
  return renderSelect({ ...config, options: optionsFactory });
}

export function qorRenderOptions({
  optionsFactory,
  ...config
}: QorOptionsRendererConfig): ControlRenderConfig {
  return qorRenderChoices({ ...config, options: optionsFactory });
}

export function qorRenderSlider(configuration?: unknown): ControlRenderConfig {
  return {
    configuration,
    controlComponent: QorSliderRenderer,
    controlReadonlyComponent: QorReadonlyField,
  };
}

/** Adds a first choice for any value. */
export function qorOptionsWithAnyValue(
  source: Observable<readonly QorListItem[]>,
): Observable<readonly QorListItem[]> {
  return source.pipe(map((options) => [{ value: null, label: 'Qualsiasi' }, ...options]));
}
