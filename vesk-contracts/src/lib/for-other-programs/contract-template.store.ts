import { Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import {
  ContractTemplateModel,
  CustomElementType,
  FieldTemplateSettings,
  RowLayoutElement,
  SectionLayoutElement,
  TemplateConfigurations,
  TemplateValidations,
} from '@vesk-common/adesione/models/contract-template';
import { layoutElementFactories } from '../helpers/layout-elements';

type TemplateElement = RowLayoutElement['children'][number];
type Settings = ContractTemplateModel['settings'];

/** A divider has nothing to set. */
export type TypeWithSettings = Exclude<CustomElementType, 'divider'>;

/** The template in the designer; null until one is opened. Each change gives a new one. */
@Injectable({ providedIn: 'root' })
export class ContractTemplateStore extends BehaviorSubject<ContractTemplateModel | null> {
  /** Of the designer's forms, as they tell it. */
  validity: unknown;

  constructor() {
    super(null);
  }

  get snapshot(): ContractTemplateModel | null {
    return this.value;
  }

  change<T>(edit: (template: ContractTemplateModel) => T): T {
    if (!this.value) {
      throw new Error('No template is open');
    }
    const template = structuredClone(this.value);
    const result = edit(template);
    this.next(template);
    return result;
  }

  setSettings(settings: Settings): void {
    this.change((template) => (template.settings = settings));
  }

  setValidity(validity: unknown): void {
    this.validity = validity;
  }

  /** Gives the section's index. */
  addLayoutSection(section: SectionLayoutElement, stepIndex: number): number {
    return this.change(({ layout }) => layout[stepIndex].children.push(section) - 1);
  }

  /** Gives the row's index. */
  addLayoutRow(row: RowLayoutElement, stepIndex: number, sectionIndex: number): number {
    return this.change(({ layout }) => layout[stepIndex].children[sectionIndex].children.push(row) - 1);
  }

  /** Without a section or row the element gets a new one, without an index it comes last. */
  addLayoutField(
    element: TemplateElement,
    stepIndex: number,
    sectionIndex: number | null,
    rowIndex: number | null,
    fieldIndex: number | null,
  ): void {
    this.change(({ layout }) =>
      place(element, layout[stepIndex].children, sectionIndex, rowIndex, fieldIndex),
    );
  }

  removeLayoutField(stepIndex: number, sectionIndex: number, rowIndex: number, fieldIndex: number): void {
    this.change(({ layout }) =>
      layout[stepIndex].children[sectionIndex].children[rowIndex].children.splice(fieldIndex, 1),
    );
  }

  moveLayoutSection(stepIndex: number, previousIndex: number, currentIndex: number): void {
    this.change(({ layout }) => move(layout[stepIndex].children, previousIndex, currentIndex));
  }

  moveLayoutRow(stepIndex: number, sectionIndex: number, previousIndex: number, currentIndex: number): void {
    this.change(({ layout }) =>
      move(layout[stepIndex].children[sectionIndex].children, previousIndex, currentIndex),
    );
  }

  /** Where it goes to, null means the same as for a new element. */
  moveTemplateField(
    stepIndex: number,
    previousSectionIndex: number,
    previousRowIndex: number,
    previousFieldIndex: number,
    currentSectionIndex: number | null,
    currentRowIndex: number | null,
    currentFieldIndex: number | null,
  ): void {
    this.change(({ layout }) => {
      const sections = layout[stepIndex].children;
      const row = sections[previousSectionIndex].children[previousRowIndex].children;
      const [element] = row.splice(previousFieldIndex, 1);
      place(element, sections, currentSectionIndex, currentRowIndex, currentFieldIndex);
    });
  }

  setFieldSettings(entity: string, field: string, value: FieldTemplateSettings): void {
    this.change(({ settings }) => ((settings[entity] ??= {})[field] = value));
  }

  patchFieldSettings(entity: string, field: string, patch: Partial<FieldTemplateSettings>): void {
    this.change(({ settings }) => {
      const fields = (settings[entity] ??= {});
      fields[field] = { ...fields[field], ...patch };
    });
  }

  setCustomFieldSettings(type: TypeWithSettings, id: string, value: object): void {
    this.change((template) => (collectionOf(template, type)[id] = value));
  }

  /** Null creates an entry without settings. */
  patchCustomFieldSettings(type: TypeWithSettings, id: string, patch: object | null): void {
    this.change((template) => {
      const collection = collectionOf(template, type);
      collection[id] = { ...collection[id], ...patch };
    });
  }

  removeCustomFieldSettings(type: TypeWithSettings, id: string): void {
    this.change((template) => delete collectionOf(template, type)[id]);
  }

  setValidationSettings(value: TemplateValidations): void {
    this.change((template) => (template.validations = value));
  }

  setConfigurationsSettings(value: TemplateConfigurations): void {
    this.change((template) => (template.configurations = value));
  }
}

function place(
  element: TemplateElement,
  sections: SectionLayoutElement[],
  sectionIndex: number | null,
  rowIndex: number | null,
  fieldIndex: number | null,
): void {
  const { section, row } = layoutElementFactories;
  const { children: rows } = sections[sectionIndex ?? sections.push(section()) - 1];
  const { children } = rows[rowIndex ?? rows.push(row()) - 1];
  children.splice(fieldIndex ?? children.length, 0, element);
}

function move(list: unknown[], from: number, to: number): void {
  list.splice(to, 0, ...list.splice(from, 1));
}

function collectionOf(template: ContractTemplateModel, type: TypeWithSettings): Record<string, object> {
  return (template[`${type}s`] ??= {});
}
