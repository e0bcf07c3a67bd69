/*
 * Holds the template that is being edited and hands each new state to its subscribers. The methods
 * that edit it all go through `change`, which clones the current template, lets a callback alter
 * the clone and emits it, so an object emitted earlier isn't touched by a later edit. Layout edits
 * find their place by indices, from step to section to row to field. Settings are reached by
 * entity and field, or by type and id for custom elements. A template must have been emitted
 * before an edit, or `change` throws.
 */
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

/**
 * Dividers are excluded, so the compiler refuses them in the methods for the settings of custom
 * elements.
 */
export type TypeWithSettings = Exclude<CustomElementType, 'divider'>;

/** The open template; null until one is opened. Each change emits a new object. */
@Injectable({ providedIn: 'root' })
export class ContractTemplateStore extends BehaviorSubject<ContractTemplateModel | null> {
  /** The validity of the designer's forms. Its type is up to the designer. */
  validity: unknown;

  constructor() {
    super(null);
  }

  /**
   * Gives the emitted object itself, not a copy, so edits must go through `change`.
   */
  get snapshot(): ContractTemplateModel | null {
    return this.value;
  }

  /**
   * If `edit` throws, nothing is emitted and the open template stays as it was. The callback may
   * alter its argument freely, nested objects included.
   */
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
    // The given object itself becomes part of the emitted template, so the caller must not alter
    // it afterwards.
    this.change((template) => (template.settings = settings));
  }

  setValidity(validity: unknown): void {
    // Validity is kept beside the template: setting it emits nothing and works without an open
    // template.
    this.validity = validity;
  }

  /** Returns the index of the section. */
  addLayoutSection(section: SectionLayoutElement, stepIndex: number): number {
    // `push` returns the new length, so a section added to two others gets the index 3 - 1 = 2.
    return this.change(({ layout }) => layout[stepIndex].children.push(section) - 1);
  }

  /** Returns the index of the row. */
  addLayoutRow(row: RowLayoutElement, stepIndex: number, sectionIndex: number): number {
    return this.change(({ layout }) => layout[stepIndex].children[sectionIndex].children.push(row) - 1);
  }

  /** Null as the section or row adds a new one for the element. Null as the field index puts the element last. */
  addLayoutField(
    element: TemplateElement,
    stepIndex: number,
    sectionIndex: number | null,
    rowIndex: number | null,
    fieldIndex: number | null,
  ): void {
    this.change(({ layout }) =>
      insertElement(element, layout[stepIndex].children, sectionIndex, rowIndex, fieldIndex),
    );
  }

  /**
   * A row that loses its last field stays in the layout, empty.
   */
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

  /** Null as a new index means the same as in `addLayoutField`. */
  moveTemplateField(
    stepIndex: number,
    previousSectionIndex: number,
    previousRowIndex: number,
    previousFieldIndex: number,
    currentSectionIndex: number | null,
    currentRowIndex: number | null,
    currentFieldIndex: number | null,
  ): void {
    // Taking the element out and putting it back are one change, so subscribers never see the
    // template without it. The new indices count after the removal: in a row A, B, C, a move from
    // 0 to 2 leaves B, C and then gives B, C, A.
    this.change(({ layout }) => {
      const sections = layout[stepIndex].children;
      const row = sections[previousSectionIndex].children[previousRowIndex].children;
      const [element] = row.splice(previousFieldIndex, 1);
      insertElement(element, sections, currentSectionIndex, currentRowIndex, currentFieldIndex);
    });
  }

  setFieldSettings(entity: string, field: string, value: FieldTemplateSettings): void {
    this.change(({ settings }) => ((settings[entity] ??= {})[field] = value));
  }

  patchFieldSettings(entity: string, field: string, patch: Partial<FieldTemplateSettings>): void {
    this.change(({ settings }) => {
      const fields = (settings[entity] ??= {});
      // The merge is shallow: `{ a: 1, b: 2 }` patched with `{ b: 3 }` gives `{ a: 1, b: 3 }`,
      // while a nested object is replaced whole. A field without settings starts from nothing.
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

function insertElement(
  element: TemplateElement,
  sections: SectionLayoutElement[],
  sectionIndex: number | null,
  rowIndex: number | null,
  fieldIndex: number | null,
): void {
  const { section, row } = layoutElementFactories;
  // `??` keeps 0 as a valid index; just null appends a new section. The row index then counts
  // within the section chosen here.
  const { children: rows } = sections[sectionIndex ?? sections.push(section()) - 1];
  const { children } = rows[rowIndex ?? rows.push(row()) - 1];
  children.splice(fieldIndex ?? children.length, 0, element);
}

function move(list: unknown[], from: number, to: number): void {
  // The inner `splice` runs first, so `to` counts in the shortened list: A, B, C, D moved from 0
  // to 2 becomes B, C, A, D.
  list.splice(to, 0, ...list.splice(from, 1));
}

function collectionOf(template: ContractTemplateModel, type: TypeWithSettings): Record<string, object> {
  // The collection's name is the type plus `s`. A missing collection is created in the template,
  // so callers can write to the result at once.
  return (template[`${type}s`] ??= {});
}
