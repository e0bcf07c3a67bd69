import { Injector } from '@angular/core';
import { QorFormBuilder } from '@qor/forms/form-builder';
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
import { isFieldLayoutElement } from '@vesk-contracts/helpers/layout-elements';
import { FIELDS_SETTINGS } from '../../../const/fields-settings';
import { ContractField } from './control-options';
import { CustomSettings, buildCustomControl } from './custom-builders';
import { buildFieldControl } from './field-builders';

type LayoutElement = FieldLayoutElement | CustomLayoutElement;

const MODES: readonly DeviceSize[] = ['xs', 'sm', 'md', 'lg'];

/**
 * One step of a template as a form. It has a group for each part of the contract that it asks for, and one for each
 * kind of its other elements: its value has the shape of the contract.
 */
export function buildAdesioneForm(
  { template, vociProdotto }: AdesioneConfig,
  stepIdx: number,
  fb: QorFormBuilder,
  injector: Injector,
): QorFormGroup {
  const groups: Record<string, Controls> = {};
  const elements = template.layout[stepIdx].children.flatMap(({ children }) =>
    children.flatMap((row) => row.children),
  );

  function build(element: LayoutElement) {
    // Without settings the builders fail, and with them the step.
    if (isFieldLayoutElement(element)) {
      const settings = getFieldTemplateSettings(element, template) as FieldTemplateSettings;
      return buildFieldControl(getFieldSettings(element)!, settings, fb, injector, vociProdotto);
    }
    return buildCustomControl(getCustomSettings(element, template) as CustomSettings, element, fb, injector);
  }

  /** A field that stands in two places is one control. */
  function place(element: LayoutElement): CellSpec {
    const path = pathOf(element);
    const [group, name] = path;
    const controls = (groups[group] ??= {});
    const control = controls[name] ?? build(element);
    if (control) {
      controls[name] = control;
    } else {
      console.error('Houston abbiamo un problema!', path);
    }
    const places = elements.filter((other) => String(pathOf(other)) === String(path));
    return [path, ...columnsOf(element, places, template)];
  }

  const sections = template.layout[stepIdx].children.map(({ title, children }) => ({
    title: title ?? undefined,
    rows: children.map((row) => row.children.filter(isKnown).map(place)),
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

/** Templates may name fields that contracts no longer have. */
function isKnown(element: LayoutElement): boolean {
  return !isFieldLayoutElement(element) || getFieldSettings(element) !== undefined;
}

function pathOf(element: LayoutElement): [group: string, name: string] {
  return isFieldLayoutElement(element) ? [element.entity, element.field] : [`${element.type}s`, element.id];
}

/**
 * Its sizes and offsets. What a customer has to fill in shows somewhere on every device: unseen, it would hold the step
 * back. `places`: where the step has it, of which some may be for phones and others for wide pages.
 */
function columnsOf(
  element: LayoutElement,
  places: LayoutElement[],
  template: ContractTemplateModel,
): [string[], string[]] {
  const settings: FieldTemplateSettings | null | undefined = isFieldLayoutElement(element)
    ? getFieldTemplateSettings(element, template)
    : getCustomSettings(element, template);
  const { defaultAsTimestamp, defaultValue, hiddenDevices, required, requiredExpression } = settings ?? {};
  const isAsked =
    element.type === 'activateRecurringPayment' ||
    Boolean((required || requiredExpression) && !defaultValue && !defaultAsTimestamp);
  const columns = MODES.map((mode) => {
    const shows = ({ size }: LayoutElement) => !hiddenDevices?.includes(mode) && Number(size[mode]) > 0;
    if (shows(element)) {
      return [element.size[mode], element.offset[mode]];
    }
    return [isAsked && element === places[0] && !places.some(shows) ? '12' : '0', '0'];
  });
  return [columns.map(([size]) => size), columns.map(([, offset]) => offset)];
}
