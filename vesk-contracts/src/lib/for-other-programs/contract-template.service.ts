/*
 * Keeps the open template in step with what its header and the enabled modules allow, and passes
 * the designer's edits on to `ContractTemplateStore`, which holds the template. `initTemplateData`
 * and `loadTemplateData` both end in `followModules`. Each emission of modules that it lets
 * through runs `updateAllowedFields`, which computes the default settings, merges them into a
 * copy, strips disallowed fields from the layout and stores the result. Only one such subscription
 * lives at a time. One of the two calls has to come before edits by index, since these need a
 * layout to work on.
 */
import { DestroyRef, Injectable, inject } from '@angular/core';
import { Observable, Subscription, filter, switchMap, take, tap } from 'rxjs';
import {
  ContractTemplateHeader,
  ContractTemplateModel,
  CustomElementType,
  CustomLayoutElement,
  FieldLayoutElement,
  FieldTemplateSettings,
  SectionLayoutElement,
  TemplateConfigurations,
  TemplateValidations,
} from '@vesk-common/adesione/models/contract-template';
import { ModuliService } from '@vesk-common/moduli/providers/moduli.service';
import { ModuliKeys } from '@vesk-common/moduli/store/moduli.models';
import { FIELD_INFO } from '../data/field-info';
import {
  FieldReference,
  isCustomLayoutElement,
  isFieldElement,
  isFieldLayoutElement,
  layoutElementFactories,
} from '../helpers/layout-elements';
import { ContractTemplateStore, TypeWithSettings } from './contract-template.store';
import { applyContractHeaderFilters } from './header-filters';
import { getSettingsFactories } from './settings-factories';
import { TemplatesRepository } from './templates.repository';

type Settings = ContractTemplateModel['settings'];
type DefaultSettings = Record<string, Record<string, FieldTemplateSettings>>;
/**
 * A path without a field stands for the whole entity.
 */
type Path = [entity: string, field?: string];

/** Edits the open contract template, for a program in which the retailer designs templates. */
@Injectable()
export class ContractTemplateService {
  readonly state$ = inject(ContractTemplateStore);

  private readonly templates = inject(TemplatesRepository);
  private readonly moduli = inject(ModuliService);
  /**
   * Starts as an empty subscription, so that `followModules` can unsubscribe it the first time
   * without a check.
   */
  private moduleChanges = new Subscription();

  constructor() {
    inject(DestroyRef).onDestroy(() => this.moduleChanges.unsubscribe());
  }

  getTemplateHeader(): ContractTemplateHeader | undefined {
    return this.state$.snapshot?.header;
  }

  /**
   * Adds the settings of allowed fields to the template, and removes fields that aren't allowed. That depends on the
   * modules and the header. Without an argument it is the template's own header.
   */
  initTemplateData(contractHeaderFilters: ContractTemplateHeader | null = null): void {
    this.followModules(this.moduli.getModuli(), contractHeaderFilters);
  }

  /** Gives `object` the entities and fields of `mask`, and adds the changed paths to the two lists. */
  updateObjectSchema(
    object: Settings | null | undefined,
    mask: DefaultSettings,
    deletedProps: Path[],
    addedProps: Path[],
  ): Settings {
    // Here the defaults themselves become the settings, and neither list records them.
    if (!object) {
      return mask;
    }
    // Fills gaps first, then deletes what the mask lacks; existing settings keep their values.
    // With `{ EE: { Pod, Old }, GAS: { Pdr } }` and the mask `{ EE: { Pod }, Pagamento: { Carica }
    // }`, the result has `EE.Pod` and `Pagamento.Carica`, `addedProps` gets `['Pagamento']`, and
    // `deletedProps` gets `['EE', 'Old']` and `['GAS']`.
    for (const [entity, fields] of Object.entries(mask)) {
      const existing = object[entity];
      if (!existing) {
        // Taken over by reference: a later change of these fields in `object` also shows in
        // `mask`, so each update builds a new mask.
        object[entity] = fields;
        addedProps.push([entity]);
        continue;
      }
      for (const field of Object.keys(fields).filter((key) => !existing[key])) {
        existing[field] = fields[field];
        addedProps.push([entity, field]);
      }
    }
    for (const [entity, existing] of Object.entries(object)) {
      const fields = mask[entity];
      if (!fields) {
        delete object[entity];
        deletedProps.push([entity]);
        continue;
      }
      for (const field of Object.keys(existing ?? {}).filter((key) => !fields[key])) {
        delete existing?.[field];
        deletedProps.push([entity, field]);
      }
    }
    return object;
  }

  getDefaultSettings(
    moduli: ModuliKeys | null,
    contractHeaderFilters: ContractTemplateHeader | null | undefined,
  ): DefaultSettings {
    const allowed = applyContractHeaderFilters(getSettingsFactories(), contractHeaderFilters, moduli);
    const defaults = Object.entries(allowed).map(([entity, fields]) => {
      // A field that `FIELD_INFO` doesn't know gets `{ used: false }` alone, without label and
      // description.
      const settings = Object.keys(fields).map((field) => [
        field,
        { used: false, ...FIELD_INFO[entity]?.[field] },
      ]);
      return [entity, Object.fromEntries(settings)];
    });
    return Object.fromEntries(defaults);
  }

  /** Writes C# classes for the code of the server. */
  _debugCreateClassesFromFactories(): string {
    return Object.entries(getSettingsFactories())
      .map(([entity, fields]) => {
        const lines = Object.keys(fields).map(
          (field) => `   public StringFieldSettingsModel ${field} { get ; set; }`,
        );
        return ['', `public class ${entity}`, '{', lines.join('\r\n'), '}', ''].join('\r\n');
      })
      .join('\r\n');
  }

  /**
   * The template is stored before the modules are asked for, so that `canUpdate` and
   * `updateAllowedFields` find it in the snapshot. The null header makes them use the one that
   * came with the template.
   */
  loadTemplateData(template: string): void {
    const moduli$ = this.templates.get(template).pipe(
      take(1),
      tap((loaded) => this.state$.next(loaded)),
      switchMap(() => this.moduli.getModuli()),
    );
    this.followModules(moduli$, null);
  }

  setSettingsAndValidity(settings: Settings, templateValidity: unknown): void {
    this.state$.setSettings(settings);
    this.setValidity(templateValidity);
  }

  setValidity(templateValidity: unknown): void {
    this.state$.setValidity(templateValidity);
  }

  moveTemplateSection(stepIndex: number, previousIndex: number, currentIndex: number): void {
    this.state$.moveLayoutSection(stepIndex, previousIndex, currentIndex);
  }

  /** Returns the index of the new row. If `sectionIndex` is null, the row gets a new section. */
  addTemplateRow(stepIndex: number, sectionIndex: number | null = null): number {
    const { section, row } = layoutElementFactories;
    // `??` and not `||`, since 0 is a valid section index.
    const index = sectionIndex ?? this.state$.addLayoutSection(section(), stepIndex);
    return this.state$.addLayoutRow(row(), stepIndex, index);
  }

  moveTemplateRow(
    stepIndex: number,
    sectionIndex: number,
    previousIndex: number,
    currentIndex: number,
  ): void {
    this.state$.moveLayoutRow(stepIndex, sectionIndex, previousIndex, currentIndex);
  }

  addTemplateField(
    type: 'field' | CustomElementType,
    field: FieldReference | Pick<CustomLayoutElement, 'type'>,
    stepIndex: number,
    sectionIndex: number | null = null,
    rowIndex: number | null = null,
    fieldIndex: number | null = null,
  ): void {
    const element = layoutElementFactories[type](field as FieldReference);
    this.state$.addLayoutField(element, stepIndex, sectionIndex, rowIndex, fieldIndex);
    // A contract field is marked as used in the settings kept under its entity and name. A custom
    // element gets an entry under the id from its factory, so two downloads have separate
    // settings. A divider has none.
    if (isFieldElement(field)) {
      this.state$.patchFieldSettings(field.entity, field.field, { used: true });
    } else if (field.type !== 'divider' && isCustomLayoutElement(element)) {
      this.state$.patchCustomFieldSettings(field.type, element.id, null);
    }
  }

  /** Keeps the settings of a contract field, for when it is added again. */
  removeTemplateField(
    field: FieldLayoutElement | CustomLayoutElement,
    stepIndex: number,
    sectionIndex: number,
    rowIndex: number,
    fieldIndex: number,
  ): void {
    // The indices must point at the same element as `field`: the layout is changed by position,
    // the settings by the element's names or id.
    this.state$.removeLayoutField(stepIndex, sectionIndex, rowIndex, fieldIndex);
    if (isFieldLayoutElement(field)) {
      this.state$.patchFieldSettings(field.entity, field.field, { used: false });
    } else if (field.type !== 'divider') {
      this.state$.removeCustomFieldSettings(field.type, field.id);
    }
  }

  setFieldSettings(
    entity: string,
    field: string,
    value: FieldTemplateSettings,
    formValidity: unknown = null,
  ): void {
    this.state$.setFieldSettings(entity, field, value);
    this.noteValidity(formValidity);
  }

  setCustomFieldSettings(
    type: TypeWithSettings,
    id: string,
    value: object,
    formValidity: unknown = null,
  ): void {
    this.state$.setCustomFieldSettings(type, id, value);
    this.noteValidity(formValidity);
  }

  moveTemplateField(...indices: Parameters<ContractTemplateStore['moveTemplateField']>): void {
    this.state$.moveTemplateField(...indices);
  }

  mutateSection<K extends 'title' | 'description' | 'hr'>(
    stepIndex: number,
    sectionIndex: number,
    property: K,
    value: SectionLayoutElement[K],
  ): void {
    // The step and the section must exist already; an index outside the layout throws.
    this.state$.change(({ layout }) => (layout[stepIndex].children[sectionIndex][property] = value));
  }

  setValidationSettings(value: TemplateValidations): void {
    this.state$.setValidationSettings(value);
  }

  setConfigurationsSettings(value: TemplateConfigurations): void {
    this.state$.setConfigurationsSettings(value);
  }

  /**
   * Null means that the caller has nothing to say about validity. Other values, `false` and
   * `undefined` included, are stored.
   */
  private noteValidity(formValidity: unknown): void {
    if (formValidity !== null) {
      this.setValidity(formValidity);
    }
  }

  /** Updates the template whenever the modules change, until another template or header is set. */
  private followModules(moduli$: Observable<ModuliKeys | null>, header: ContractTemplateHeader | null): void {
    // Ends the earlier stream first, so that an answer still on its way for another template can't
    // overwrite this one.
    this.moduleChanges.unsubscribe();
    // The modules are null after a failed load. Existing fields stay then, because their modules may be on.
    const canUpdate = (moduli: ModuliKeys | null) => moduli !== null || !this.state$.snapshot?.settings;
    // A failure ends the subscription, and the template stays as it was until the next call of
    // `initTemplateData` or `loadTemplateData`.
    this.moduleChanges = moduli$.pipe(filter(canUpdate)).subscribe({
      next: (moduli) => this.updateAllowedFields(moduli, header),
      error: (failure) => console.error('the contract template was not loaded', failure),
    });
  }

  private updateAllowedFields(moduli: ModuliKeys | null, headerFilters: ContractTemplateHeader | null): void {
    // The merge below adds and deletes in place, so it needs a copy to leave the stored template
    // intact for those who hold it. Without a template it starts from an empty object.
    const template = structuredClone(this.state$.snapshot) ?? ({} as ContractTemplateModel);
    const header = headerFilters ?? template.header;
    const deleted: Path[] = [];
    const defaults = this.getDefaultSettings(moduli, header);
    template.settings = this.updateObjectSchema(template.settings, defaults, deleted, []);
    // An existing layout stays, whatever number of steps the header names. For a new one,
    // `numeroStep` 3 gives three separate step objects, and 0 or a missing number gives one.
    template.layout ??= Array.from({ length: header?.numeroStep || 1 }, () => layoutElementFactories.step());
    template.downloads ??= {};
    template.downloadConfirms ??= {};
    template.uploads ??= {};
    template.activateRecurringPayments ??= {};
    template.offerSummarys ??= {};

    // The default value makes a path without a field match each field of its entity: `['GAS']`
    // removes `GAS.Pdr` from the layout, while `['EE', 'Old']` removes `Old` and leaves `EE.Pod`.
    const isDeleted = (element: FieldLayoutElement) =>
      deleted.some(([entity, field = element.field]) => entity === element.entity && field === element.field);
    const sections = template.layout.flatMap((step) => step.children);
    for (const row of sections.flatMap((section) => section.children)) {
      row.children = row.children.filter((element) => !isFieldLayoutElement(element) || !isDeleted(element));
    }
    this.state$.next(template);
  }
}
