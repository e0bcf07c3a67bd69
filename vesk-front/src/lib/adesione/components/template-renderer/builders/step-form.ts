import { Injector } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { QorFormBuilder } from '@qor/forms/form-builder';
import { QorFormControl } from '@qor/forms/form-control';
import { Controls, QorFormGroup } from '@qor/forms/form-group';
import { CellSpec, qorRenderResponsiveGroupWithSections } from '@qor/forms/group-layout';
import { AdesioneConfig } from '@vesk-common/adesione/models/adesione';
import {
  ContractTemplateModel,
  CustomLayoutElement,
  DeviceSize,
  FieldLayoutElement,
  FieldTemplateSettings,
} from '@vesk-common/adesione/models/contract-template';
import { elementsOf, isFieldLayoutElement } from '@vesk-contracts/helpers/layout-elements';
import { FIELDS_SETTINGS } from '../../../const/fields-settings';
import { ContrattoAdesione } from '../../../stores/adesione-store/adesione.models';
import { ContractField } from './control-options';
import { CustomSettings, buildCustomControl } from './custom-builders';
import { buildFieldControl } from './field-builders';

type LayoutElement = FieldLayoutElement | CustomLayoutElement;

const MODES: readonly DeviceSize[] = ['xs', 'sm', 'md', 'lg'];

/**
 * Builds the form of one step, with the values of the contract. Its value has the structure of the contract, with a
 * group for each entity.
 */
export function buildAdesioneForm(
  { template, vociProdotto }: AdesioneConfig,
  contract: ContrattoAdesione,
  stepIdx: number,
  fb: QorFormBuilder,
  injector: Injector,
): QorFormGroup {
  const groups: Record<string, Controls> = {};
  const elements = elementsOf(template.layout[stepIdx]);

  function build(element: LayoutElement) {
    // If the settings are missing, the builders throw and the step is not shown.
    if (isFieldLayoutElement(element)) {
      const settings = getFieldTemplateSettings(element, template) as FieldTemplateSettings;
      return buildFieldControl(getFieldSettings(element)!, settings, fb, injector, vociProdotto);
    }
    return buildCustomControl(getCustomSettings(element, template) as CustomSettings, element, fb, injector);
  }

  /** A field that the layout has twice is one control. */
  function addElement(element: LayoutElement): CellSpec {
    const path = pathOf(element);
    const [group, name] = path;
    const controls = (groups[group] ??= {});
    const control = controls[name] ?? build(element);
    if (control) {
      controls[name] = control;
      fill(control, contract[group]?.[name]);
    } else {
      console.error('Houston abbiamo un problema!', path);
    }
    const placements = elements.filter((other) => String(pathOf(other)) === String(path));
    return [path, ...columnsOf(element, placements, template)];
  }

  const sections = template.layout[stepIdx].children.map(({ title, children }) => ({
    title: title ?? undefined,
    rows: children.map((row) => row.children.filter(isKnown).map(addElement)),
  }));
  const controls = Object.entries(groups).map(([name, group]) => [name, fb.group(group)]);
  return fb.group(
    Object.fromEntries(controls),
    qorRenderResponsiveGroupWithSections({ accordionMode: 'static', sections }),
  );
}

function getFieldSettings({ entity, field }: FieldLayoutElement): ContractField | undefined {
  return FIELDS_SETTINGS[entity]?.[field];
}

function getFieldTemplateSettings({ entity, field }: FieldLayoutElement, template: ContractTemplateModel) {
  return template.settings[entity]?.[field];
}

function getCustomSettings({ type, id }: CustomLayoutElement, template: ContractTemplateModel) {
  return type === 'divider' ? undefined : template[`${type}s`]?.[id];
}

/**
 * Writes a value of the contract into its field. Call this before the rules of the form start, because they reset hidden
 * fields.
 */
function fill(control: AbstractControl, value: unknown): void {
  if (value !== undefined) {
    control.patchValue(control instanceof QorFormControl ? control.fromStored(value) : value);
  }
}

/** False for fields that contracts no longer have: old templates may still contain them. */
function isKnown(element: LayoutElement): boolean {
  return !isFieldLayoutElement(element) || getFieldSettings(element) !== undefined;
}

function pathOf(element: LayoutElement): [group: string, name: string] {
  return isFieldLayoutElement(element) ? [element.entity, element.field] : [`${element.type}s`, element.id];
}

/**
 * The sizes and offsets of an element, by screen width. An element that the customer must fill in shows at every width,
 * because the step could not be completed otherwise. `placements` has the element each time that it is in the layout:
 * some may be for phones, others for wide pages.
 */
function columnsOf(
  element: LayoutElement,
  placements: LayoutElement[],
  template: ContractTemplateModel,
): [string[], string[]] {
  const settings: FieldTemplateSettings | null | undefined = isFieldLayoutElement(element)
    ? getFieldTemplateSettings(element, template)
    : getCustomSettings(element, template);
  const { defaultAsTimestamp, defaultValue, hiddenDevices, required, requiredExpression } = settings ?? {};
  const isNeeded =
    element.type === 'activateRecurringPayment' ||
    Boolean((required || requiredExpression) && !defaultValue && !defaultAsTimestamp);
  const columns = MODES.map((mode) => {
    const shows = ({ size }: LayoutElement) => !hiddenDevices?.includes(mode) && Number(size[mode]) > 0;
    if (shows(element)) {
      return [element.size[mode], element.offset[mode]];
    }
    return [isNeeded && element === placements[0] && !placements.some(shows) ? '12' : '0', '0'];
  });
  return [columns.map(([size]) => size), columns.map(([, offset]) => offset)];
}
