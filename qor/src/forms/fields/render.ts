import { ControlRenderConfig, OptionSource } from '../form-control';
import { QorCheckboxField } from './checkbox-field.component';
import { ChoiceConfig, QorChoiceField } from './choice-field.component';
import { DateConfig, FieldConfig, InputConfig, QorField, SelectConfig } from './field.component';
import { PhoneConfig, QorPhoneField } from './phone-field.component';
import { QorReadonlyField } from './readonly-field.component';

export function qorRenderInput(config: InputConfig = {}): ControlRenderConfig<FieldConfig> {
  return field({ type: 'text', ...config });
}

export function qorRenderDate(config: DateConfig = {}): ControlRenderConfig<FieldConfig> {
  return field({ type: 'date', ...config });
}

export function qorRenderSelect({
  options,
  ...config
}: SelectConfig & { options: OptionSource }): ControlRenderConfig<FieldConfig> {
  return { ...field({ type: 'select', ...config }), items: options };
}

export function qorRenderChoices({
  options,
  ...config
}: ChoiceConfig & { options: OptionSource }): ControlRenderConfig<ChoiceConfig> {
  return {
    configuration: config,
    controlComponent: QorChoiceField,
    controlReadonlyComponent: QorReadonlyField,
    items: options,
  };
}

export function qorRenderPhone(config: PhoneConfig = {}): ControlRenderConfig<PhoneConfig> {
  return {
    configuration: config,
    controlComponent: QorPhoneField,
    controlReadonlyComponent: QorReadonlyField,
  };
}

export function qorRenderCheckbox(): ControlRenderConfig<null> {
  return {
    configuration: null,
    controlComponent: QorCheckboxField,
    controlReadonlyComponent: QorCheckboxField,
  };
}

function field(configuration: FieldConfig): ControlRenderConfig<FieldConfig> {
  return { configuration, controlComponent: QorField, controlReadonlyComponent: QorReadonlyField };
}
