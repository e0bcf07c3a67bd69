import { DestroyRef, Injectable, inject } from '@angular/core';
import { Observable, Subscription, switchMap, take, tap } from 'rxjs';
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
/** Of an entity, or of one of its fields. */
type Path = [entity: string, field?: string];

/** Edits a contract template, on behalf of a designer. */
@Injectable()
export class ContractTemplateService {
  readonly state$ = inject(ContractTemplateStore);

  private readonly templates = inject(TemplatesRepository);
  private readonly moduli = inject(ModuliService);
  private following = new Subscription();

  constructor() {
    inject(DestroyRef).onDestroy(() => this.following.unsubscribe());
  }

  getTemplateHeader(): ContractTemplateHeader | undefined {
    return this.state$.snapshot?.header;
  }

  /** Brings the template in line with what a header allows, its own if none is given, and with the modules. */
  initTemplateData(contractHeaderFilters: ContractTemplateHeader | null = null): void {
    this.keepInLine(this.moduli.getModuli(), contractHeaderFilters);
  }

  /** Gives `object` the entities and fields of `mask`, and tells which it has lost and gained. */
  updateObjectSchema(
    object: Settings | null | undefined,
    mask: DefaultSettings,
    deletedProps: Path[],
    addedProps: Path[],
  ): Settings {
    if (!object) {
      return mask;
    }
    for (const [entity, fields] of Object.entries(mask)) {
      const own = object[entity];
      if (!own) {
        object[entity] = fields;
        addedProps.push([entity]);
        continue;
      }
      for (const field of Object.keys(fields).filter((key) => !own[key])) {
        own[field] = fields[field];
        addedProps.push([entity, field]);
      }
    }
    for (const [entity, own] of Object.entries(object)) {
      const fields = mask[entity];
      if (!fields) {
        delete object[entity];
        deletedProps.push([entity]);
        continue;
      }
      for (const field of Object.keys(own ?? {}).filter((key) => !fields[key])) {
        delete own?.[field];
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
      const settings = Object.keys(fields).map((field) => [
        field,
        { used: false, ...FIELD_INFO[entity]?.[field] },
      ]);
      return [entity, Object.fromEntries(settings)];
    });
    return Object.fromEntries(defaults);
  }

  /** Classes for the server's code. */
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

  loadTemplateData(template: string): void {
    const moduli$ = this.templates.get(template).pipe(
      take(1),
      tap((loaded) => this.state$.next(loaded)),
      switchMap(() => this.moduli.getModuli()),
    );
    this.keepInLine(moduli$, null);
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

  /** Without a section the row gets a new one. Gives the row's index. */
  addTemplateRow(stepIndex: number, sectionIndex: number | null = null): number {
    const { section, row } = layoutElementFactories;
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
    if (isFieldElement(field)) {
      this.state$.patchFieldSettings(field.entity, field.field, { used: true });
    } else if (field.type !== 'divider' && isCustomLayoutElement(element)) {
      this.state$.patchCustomFieldSettings(field.type, element.id, null);
    }
  }

  /** The settings of a field stay, for when it is placed again. */
  removeTemplateField(
    field: FieldLayoutElement | CustomLayoutElement,
    stepIndex: number,
    sectionIndex: number,
    rowIndex: number,
    fieldIndex: number,
  ): void {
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
    this.state$.change(({ layout }) => (layout[stepIndex].children[sectionIndex][property] = value));
  }

  setValidationSettings(value: TemplateValidations): void {
    this.state$.setValidationSettings(value);
  }

  setConfigurationsSettings(value: TemplateConfigurations): void {
    this.state$.setConfigurationsSettings(value);
  }

  private noteValidity(formValidity: unknown): void {
    if (formValidity !== null) {
      this.setValidity(formValidity);
    }
  }

  /** Ends what was followed for another template or header. */
  private keepInLine(moduli$: Observable<ModuliKeys | null>, header: ContractTemplateHeader | null): void {
    this.following.unsubscribe();
    this.following = moduli$.subscribe({
      next: (moduli) => this.bringInLine(moduli, header),
      error: (failure) => console.error('the contract template was not loaded', failure),
    });
  }

  private bringInLine(moduli: ModuliKeys | null, given: ContractTemplateHeader | null): void {
    const template = structuredClone(this.state$.snapshot) ?? ({} as ContractTemplateModel);
    const header = given ?? template.header;
    const deleted: Path[] = [];
    const defaults = this.getDefaultSettings(moduli, header);
    template.settings = this.updateObjectSchema(template.settings, defaults, deleted, []);
    template.layout ??= Array.from({ length: header?.numeroStep || 1 }, () => layoutElementFactories.step());
    template.downloads ??= {};
    template.downloadConfirms ??= {};
    template.uploads ??= {};
    template.activateRecurringPayments ??= {};
    template.offerSummarys ??= {};

    const isDeleted = (element: FieldLayoutElement) =>
      deleted.some(([entity, field = element.field]) => entity === element.entity && field === element.field);
    const sections = template.layout.flatMap((step) => step.children);
    for (const row of sections.flatMap((section) => section.children)) {
      row.children = row.children.filter((element) => !isFieldLayoutElement(element) || !isDeleted(element));
    }
    this.state$.next(template);
  }
}
